import { Component, NgModule } from '@angular/core';
import { DeviceListPage } from '@app/components/devices/device-list/device-list-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { ElectricalMonitors } from '@app/components/devices/electrical-monitors';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-electrical-fire',
  templateUrl: '../../../components/devices/device-list/device-list-page.html',
  styleUrls: [
    '../../../components/devices/device-list/device-row.scss',
    '../../../components/devices/device-list/device-list-page.scss',
  ],
  providers: [{ provide: MonitoredDevices, useExisting: ElectricalMonitors }],
  standalone: false,
})
export class ElectricalFirePage extends DeviceListPage {}

@NgModule({ declarations: [ElectricalFirePage], imports: [DevicesModule, screenPage(ElectricalFirePage)] })
export class ElectricalFirePageModule {}
