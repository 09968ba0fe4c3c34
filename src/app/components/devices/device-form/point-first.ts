import { Directive } from '@angular/core';
import { CheckPoint, SystemDeviceType } from '@app/services/system.service';
import { BindingForm } from './binding-form';
import { DeviceBindingPage } from './device-binding-page';

/** Binding form that preselects the first device of the selected check point, for kinds that usually have only one there. */
export class PointFirstForm extends BindingForm {
  override setCheckPoint(checkPoint?: CheckPoint): void {
    super.setCheckPoint(checkPoint);
    if (checkPoint) this.lookup = this.findTypes().subscribe(([type]) => type && this.chooseFirst(type));
  }

  protected chooseFirst(type: SystemDeviceType): void {
    this.setDeviceType(type);
    this.lookup = this.findDevices().subscribe(([device]) => this.setDevice(device));
  }
}

/** Base class of binding screens on which a check point must be selected before a device. */
@Directive()
export abstract class PointFirstBindingPage extends DeviceBindingPage {
  override readonly form: PointFirstForm = new PointFirstForm(this.devices);

  override async pickDeviceType(): Promise<void> {
    if (this.hasPoint()) await super.pickDeviceType();
  }

  override async pickDevice(): Promise<void> {
    if (this.hasPoint()) await super.pickDevice();
  }

  private hasPoint(): boolean {
    if (!this.form.checkPoint) void this.basePageService.toast({ message: '请先选择巡查点' });
    return Boolean(this.form.checkPoint);
  }
}
