/*
 * Provides the screen that unbinds immersion sensors. It joins the shared unbinding page and
 * template with `ImmersionSensors`, which the page receives under the general token
 * `MonitoredDevices`.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceUnbindingPage } from '@app/components/devices/device-unbinding/device-unbinding-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { ImmersionSensors } from '@app/components/devices/water-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-delete-watergage',
  templateUrl: '../../../components/devices/device-unbinding/device-unbinding-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ImmersionSensors }],
  standalone: false,
})
export class DeleteImmersionPage extends DeviceUnbindingPage {}

/**
 * Despite its name, this module holds the immersion sensor page; the route `delete-immersion`
 * loads it by this class name.
 */
@NgModule({ declarations: [DeleteImmersionPage], imports: [DevicesModule, screenPage(DeleteImmersionPage)] })
export class DeleteWatergagePageModule {}
