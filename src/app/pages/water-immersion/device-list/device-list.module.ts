/*
 * Provides the list screen for immersion sensors. The empty subclass exists so that the shared
 * list page can have its own selector and its own source of devices.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceListPage } from '@app/components/devices/device-list/device-list-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { ImmersionSensors } from '@app/components/devices/water-devices';
import { screenPage } from '@app/screen';

/**
 * The order of the stylesheets matters: where rules are equally specific, those of the list page
 * win over those of the row.
 */
@Component({
  selector: 'app-device-list',
  templateUrl: '../../../components/devices/device-list/device-list-page.html',
  styleUrls: [
    '../../../components/devices/device-list/device-row.scss',
    '../../../components/devices/device-list/device-list-page.scss',
  ],
  providers: [{ provide: MonitoredDevices, useExisting: ImmersionSensors }],
  standalone: false,
})
export class ImmersionListPage extends DeviceListPage {}

@NgModule({ declarations: [ImmersionListPage], imports: [DevicesModule, screenPage(ImmersionListPage)] })
export class DeviceListPageModule {}
