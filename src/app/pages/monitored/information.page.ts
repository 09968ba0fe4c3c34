/*
 * Turns the shared device information page into a component with its own selector.
 */
import { Component } from '@angular/core';
import { DeviceInformationPage } from '@app/components/devices/device-information/device-information-page';
import { DevicesModule } from '@app/components/devices/devices.module';

/**
 * The styles are those of the device list's rows, so changing them affects both screens.
 */
@Component({
  selector: 'app-monitored-information',
  templateUrl: '../../components/devices/device-information/device-information-page.html',
  styleUrl: '../../components/devices/device-list/device-row.scss',
  imports: [DevicesModule],
})
export class MonitoredInformationPage extends DeviceInformationPage {}
