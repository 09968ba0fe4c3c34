/*
 * Provides the detail screen of one immersion sensor, using the logic, template and styles shared
 * by the device kinds. Its route carries the sensor's `:id` in the path.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceDetailPage } from '@app/components/devices/device-detail/device-detail-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { ImmersionSensors } from '@app/components/devices/water-devices';
import { screenPage } from '@app/screen';

/**
 * Without this provider, the inherited page would not get `ImmersionSensors` when it asks for
 * `MonitoredDevices`.
 */
@Component({
  selector: 'app-immersion-detail',
  templateUrl: '../../../components/devices/device-detail/device-detail-page.html',
  styleUrl: '../../../components/devices/device-detail/device-detail-page.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ImmersionSensors }],
  standalone: false,
})
export class ImmersionDetailPage extends DeviceDetailPage {}

@NgModule({ declarations: [ImmersionDetailPage], imports: [DevicesModule, screenPage(ImmersionDetailPage)] })
export class ImmersionDetailPageModule {}
