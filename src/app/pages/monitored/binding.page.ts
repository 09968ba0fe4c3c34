/*
 * Turns the shared device binding page into a component with its own selector, reusing its logic
 * and template.
 */
import { Component } from '@angular/core';
import { DeviceBindingPage } from '@app/components/devices/device-form/device-binding-page';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { DevicesModule } from '@app/components/devices/devices.module';

/**
 * Listed as a provider here, `LabelScan` is created and destroyed with the page.
 */
@Component({
  selector: 'app-monitored-binding',
  templateUrl: '../../components/devices/device-form/device-binding-page.html',
  providers: [LabelScan],
  imports: [DevicesModule],
})
export class MonitoredBindingPage extends DeviceBindingPage {}
