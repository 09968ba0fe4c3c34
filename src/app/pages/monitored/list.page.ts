/*
 * Turns the shared device list page into a component with its own selector; the logic stays in the
 * base class and its template.
 */
import { Component } from '@angular/core';
import { DeviceListPage } from '@app/components/devices/device-list/device-list-page';
import { DevicesModule } from '@app/components/devices/devices.module';

@Component({
  selector: 'app-monitored-list',
  templateUrl: '../../components/devices/device-list/device-list-page.html',
  styleUrl: '../../components/devices/device-list/device-row.scss',
  imports: [DevicesModule],
})
export class MonitoredListPage extends DeviceListPage {}
