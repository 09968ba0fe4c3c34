/*
 * Turns the shared device records page into a component with its own selector.
 */
import { Component } from '@angular/core';
import { DeviceRecordsPage } from '@app/components/devices/device-records/device-records-page';
import { DevicesModule } from '@app/components/devices/devices.module';

/**
 * Component metadata isn't inherited, so the template and styles have to be named here.
 */
@Component({
  selector: 'app-monitored-records',
  templateUrl: '../../components/devices/device-records/device-records-page.html',
  styleUrl: '../../components/devices/device-records/device-records-page.scss',
  imports: [DevicesModule],
})
export class MonitoredRecordsPage extends DeviceRecordsPage {}
