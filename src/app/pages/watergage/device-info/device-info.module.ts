/*
 * Provides the information screen for water gauges. It uses the same base class, template and
 * styles as the one for immersion sensors, but gets `WaterGauges` as its devices.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceInformationPage } from '@app/components/devices/device-information/device-information-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { WaterGauges } from '@app/components/devices/water-devices';
import { screenPage } from '@app/screen';

/**
 * A change to the shared template or styles also affects the immersion sensor page, which uses the
 * same files.
 */
@Component({
  selector: 'app-device-info',
  templateUrl: '../../../components/devices/device-information/device-information-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  providers: [{ provide: MonitoredDevices, useExisting: WaterGauges }],
  standalone: false,
})
export class WaterGageInfoPage extends DeviceInformationPage {}

@NgModule({ declarations: [WaterGageInfoPage], imports: [DevicesModule, screenPage(WaterGageInfoPage)] })
export class DeviceInfoPageModule {}
