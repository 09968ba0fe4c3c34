/*
 * Turns the shared device detail page into a component with its own selector.
 */
import { Component } from '@angular/core';
import { DeviceDetailPage } from '@app/components/devices/device-detail/device-detail-page';
import { DevicesModule } from '@app/components/devices/devices.module';

/**
 * Component metadata isn't inherited, so the template and styles have to be named here.
 */
@Component({
  selector: 'app-monitored-detail',
  templateUrl: '../../components/devices/device-detail/device-detail-page.html',
  styleUrl: '../../components/devices/device-detail/device-detail-page.scss',
  imports: [DevicesModule],
})
export class MonitoredDetailPage extends DeviceDetailPage {}
