import { BindingForm } from '@app/components/devices/device-form/binding-form';
import { CheckPoint, SystemDeviceType } from '@app/services/system.service';

/** Mostly there is one hydrant at a check point: the first is chosen with the point. */
export class HydrantForm extends BindingForm {
  override get problem(): string | undefined {
    return super.problem ?? (this.inputs[0].sensorNo.startsWith('C') ? undefined : '请输入正确的传感器ID');
  }

  override setCheckPoint(checkPoint?: CheckPoint): void {
    super.setCheckPoint(checkPoint);
    if (checkPoint) this.lookup = this.findTypes().subscribe(([type]) => type && this.chooseFirst(type));
  }

  /** The usual range stands until the user has chosen the type himself. */
  private chooseFirst({ id, deviceSysName }: SystemDeviceType): void {
    this.setDeviceType({ id, deviceSysName, minValue: 30, maxValue: 100 });
    this.lookup = this.findDevices().subscribe(([device]) => this.setDevice(device));
  }
}
