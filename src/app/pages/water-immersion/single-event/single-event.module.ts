/*
 * Provides the records screen of a single immersion sensor, chosen by the `:id` in its route. The
 * inherited page does the work and gets its devices through `MonitoredDevices`.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceRecordsPage } from '@app/components/devices/device-records/device-records-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { ImmersionSensors } from '@app/components/devices/water-devices';
import { screenPage } from '@app/screen';

/**
 * The token is bound on the component, so the binding also reaches child components in the
 * template but not other screens.
 */
@Component({
  selector: 'app-immersion-single-event',
  templateUrl: '../../../components/devices/device-records/device-records-page.html',
  styleUrl: '../../../components/devices/device-records/device-records-page.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ImmersionSensors }],
  standalone: false,
})
export class ImmersionSingleEventPage extends DeviceRecordsPage {}

@NgModule({ declarations: [ImmersionSingleEventPage], imports: [DevicesModule, screenPage(ImmersionSingleEventPage)] })
export class SingleEventPageModule {}
