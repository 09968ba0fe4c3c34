/*
 * Provides the records screen of a single water gauge. The inherited page and shared template do
 * the work, with `WaterGauges` standing behind the token `MonitoredDevices`.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceRecordsPage } from '@app/components/devices/device-records/device-records-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { WaterGauges } from '@app/components/devices/water-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-single-event',
  templateUrl: '../../../components/devices/device-records/device-records-page.html',
  styleUrl: '../../../components/devices/device-records/device-records-page.scss',
  providers: [{ provide: MonitoredDevices, useExisting: WaterGauges }],
  standalone: false,
})
export class SingleEventPage extends DeviceRecordsPage {}

/**
 * The module for immersion sensors exports the same class name, so check the import path when
 * loading this one.
 */
@NgModule({ declarations: [SingleEventPage], imports: [DevicesModule, screenPage(SingleEventPage)] })
export class SingleEventPageModule {}
