import { PointFirstForm } from '@app/components/devices/device-form/point-first';
import { SystemDeviceType } from '@app/services/system.service';

export class HydrantForm extends PointFirstForm {
  override get problem(): string | undefined {
    return super.problem ?? (this.inputs[0].sensorNo.startsWith('C') ? undefined : '请输入正确的传感器ID');
  }

  /** Preselects a device type with the usual pressure range. The range changes when the user selects another type. */
  protected override chooseFirst({ id, deviceSysName }: SystemDeviceType): void {
    super.chooseFirst({ id, deviceSysName, minValue: 30, maxValue: 100 });
  }
}
