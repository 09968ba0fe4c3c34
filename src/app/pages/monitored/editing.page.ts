/*
 * Turns the shared device editing page into a component with its own selector, reusing its logic
 * and template.
 */
import { Component } from '@angular/core';
import { DeviceEditingPage } from '@app/components/devices/device-form/device-editing-page';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { DevicesModule } from '@app/components/devices/devices.module';

/**
 * The provider gives each instance of the page a `LabelScan` of its own.
 */
@Component({
  selector: 'app-monitored-editing',
  templateUrl: '../../components/devices/device-form/device-editing-page.html',
  providers: [LabelScan],
  imports: [DevicesModule],
})
export class MonitoredEditingPage extends DeviceEditingPage {}
