/*
 * Turns the shared device unbinding page into a component with its own selector.
 */
import { Component } from '@angular/core';
import { DeviceUnbindingPage } from '@app/components/devices/device-unbinding/device-unbinding-page';
import { DevicesModule } from '@app/components/devices/devices.module';

/**
 * The styles are those of the device list's rows, so changing them affects both screens.
 */
@Component({
  selector: 'app-monitored-unbinding',
  templateUrl: '../../components/devices/device-unbinding/device-unbinding-page.html',
  styleUrl: '../../components/devices/device-list/device-row.scss',
  imports: [DevicesModule],
})
export class MonitoredUnbindingPage extends DeviceUnbindingPage {}
