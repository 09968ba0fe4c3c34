/*
 * Sets up the shared records page for smoke detectors, leaving the logic to the base class and the
 * choice of device service to the provider.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceRecordsPage } from '@app/components/devices/device-records/device-records-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SmokeDetectors } from '@app/components/devices/smoke-detectors';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-smoke-single-event',
  templateUrl: '../../../components/devices/device-records/device-records-page.html',
  styleUrl: '../../../components/devices/device-records/device-records-page.scss',
  providers: [{ provide: MonitoredDevices, useExisting: SmokeDetectors }],
  standalone: false,
})
export class SmokeSingleEventPage extends DeviceRecordsPage {}

/**
 * The component is not standalone, so it must be declared here, and its template depends on what
 * the imported modules export.
 */
@NgModule({ declarations: [SmokeSingleEventPage], imports: [DevicesModule, screenPage(SmokeSingleEventPage)] })
export class SingleEventPageModule {}
