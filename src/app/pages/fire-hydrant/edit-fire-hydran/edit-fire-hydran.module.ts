import { Component, NgModule } from '@angular/core';
import { DeviceEditingPage } from '@app/components/devices/device-form/device-editing-page';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { DevicesModule } from '@app/components/devices/devices.module';
import { Hydrants } from '@app/components/devices/hydrants';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-edit-fire-hydran',
  templateUrl: '../../../components/devices/device-form/device-editing-page.html',
  styleUrl: '../../../components/devices/device-form/device-form.scss',
  providers: [{ provide: MonitoredDevices, useExisting: Hydrants }, LabelScan],
  standalone: false,
})
export class EditFireHydranPage extends DeviceEditingPage {}

@NgModule({ declarations: [EditFireHydranPage], imports: [DevicesModule, screenPage(EditFireHydranPage)] })
export class EditFireHydranPageModule {}
