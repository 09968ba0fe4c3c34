import { Component, NgModule } from '@angular/core';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PointFirstBindingPage } from '@app/components/devices/device-form/point-first';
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
export class FireHydranAddPage extends PointFirstBindingPage {
  override readonly form = new HydrantForm(this.devices);
}

@NgModule({ declarations: [FireHydranAddPage], imports: [DevicesModule, screenPage(FireHydranAddPage)] })
export class FireHydranAddPageModule {}
