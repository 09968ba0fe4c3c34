/*
 * Provides the information screen for immersion sensors. Only the provider ties the shared page to
 * this kind of device; the row styles are borrowed from the device list.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceInformationPage } from '@app/components/devices/device-information/device-information-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { ImmersionSensors } from '@app/components/devices/water-devices';
import { screenPage } from '@app/screen';

/**
 * The gauges' page has the same selector. They don't clash, because each is declared in a module
 * of its own.
 */
@Component({
  selector: 'app-device-info',
  templateUrl: '../../../components/devices/device-information/device-information-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ImmersionSensors }],
  standalone: false,
})
export class ImmersionInfoPage extends DeviceInformationPage {}

@NgModule({ declarations: [ImmersionInfoPage], imports: [DevicesModule, screenPage(ImmersionInfoPage)] })
export class DeviceInfoPageModule {}
