import { Component, NgModule } from '@angular/core';
import { DeviceBindingPage } from '@app/components/devices/device-form/device-binding-page';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { DevicesModule } from '@app/components/devices/devices.module';
import { Hydrants } from '@app/components/devices/hydrants';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';
import { HydrantForm } from './hydrant-form';

@Component({
  selector: 'app-fire-hydran-add',
  templateUrl: '../../../components/devices/device-form/device-binding-page.html',
  styleUrl: '../../../components/devices/device-form/device-form.scss',
  providers: [{ provide: MonitoredDevices, useExisting: Hydrants }, LabelScan],
  standalone: false,
})
export class FireHydranAddPage extends DeviceBindingPage {
  override readonly form = new HydrantForm(this.devices);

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

@NgModule({ declarations: [FireHydranAddPage], imports: [DevicesModule, screenPage(FireHydranAddPage)] })
export class FireHydranAddPageModule {}
