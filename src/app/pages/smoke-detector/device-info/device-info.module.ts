/*
 * Sets up the shared device information page for smoke detectors. The subclass exists to carry its
 * own selector and provider; its behaviour is inherited.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceInformationPage } from '@app/components/devices/device-information/device-information-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SmokeDetectors } from '@app/components/devices/smoke-detectors';
import { screenPage } from '@app/screen';

/**
 * The styles come from the device list's rows, so a change to device-row.scss also affects this
 * page.
 */
@Component({
  selector: 'app-device-info',
  templateUrl: '../../../components/devices/device-information/device-information-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  providers: [{ provide: MonitoredDevices, useExisting: SmokeDetectors }],
  standalone: false,
})
export class SmokeInfoPage extends DeviceInformationPage {}

@NgModule({ declarations: [SmokeInfoPage], imports: [DevicesModule, screenPage(SmokeInfoPage)] })
export class DeviceInfoPageModule {}
