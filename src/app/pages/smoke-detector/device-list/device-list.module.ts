/*
 * Sets up the shared device list for smoke detectors: the inherited page asks for MonitoredDevices
 * and receives SmokeDetectors.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceListPage } from '@app/components/devices/device-list/device-list-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SmokeDetectors } from '@app/components/devices/smoke-detectors';
import { screenPage } from '@app/screen';

/**
 * Both style sheets are shared, the row styles also with the information and unbinding pages. The
 * page sheet comes second, so it wins where rules of equal specificity conflict.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the list's own name
  selector: 'smoke-device-list',
  templateUrl: '../../../components/devices/device-list/device-list-page.html',
  styleUrls: [
    '../../../components/devices/device-list/device-row.scss',
    '../../../components/devices/device-list/device-list-page.scss',
  ],
  providers: [{ provide: MonitoredDevices, useExisting: SmokeDetectors }],
  standalone: false,
})
export class SmokeDeviceListPage extends DeviceListPage {}

@NgModule({ declarations: [SmokeDeviceListPage], imports: [DevicesModule, screenPage(SmokeDeviceListPage)] })
export class SmokeDeviceListPageModule {}
