import { Component } from '@angular/core';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PointFirstBindingPage } from '@app/components/devices/device-form/point-first';
import { DevicesModule } from '@app/components/devices/devices.module';
import { HydrantForm } from './hydrant-form';

@Component({
  selector: 'app-fire-hydran-add',
  templateUrl: '../../../components/devices/device-form/device-binding-page.html',
  providers: [LabelScan],
  imports: [DevicesModule],
})
export class FireHydranAddPage extends PointFirstBindingPage {
  override readonly form = new HydrantForm(this.devices);
}
