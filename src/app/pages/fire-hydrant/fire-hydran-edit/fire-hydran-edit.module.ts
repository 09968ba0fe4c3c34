import { Component, NgModule } from '@angular/core';
import { DeviceInformationPage } from '@app/components/devices/device-information/device-information-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { Hydrants } from '@app/components/devices/hydrants';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-fire-hydran-edit',
  templateUrl: '../../../components/devices/device-information/device-information-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  providers: [{ provide: MonitoredDevices, useExisting: Hydrants }],
  standalone: false,
})
export class FireHydranEditPage extends DeviceInformationPage {}

@NgModule({ declarations: [FireHydranEditPage], imports: [DevicesModule, screenPage(FireHydranEditPage)] })
export class FireHydranEditPageModule {}
