/*
 * Sets up the shared detail page for smoke detectors, with the behaviour inherited and the device
 * service chosen by the provider.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceDetailPage } from '@app/components/devices/device-detail/device-detail-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SmokeDetectors } from '@app/components/devices/smoke-detectors';
import { screenPage } from '@app/screen';

/**
 * The provider belongs to the component, so another page can bind MonitoredDevices to a different
 * service at the same time.
 */
@Component({
  selector: 'app-smoke-detail',
  templateUrl: '../../../components/devices/device-detail/device-detail-page.html',
  styleUrl: '../../../components/devices/device-detail/device-detail-page.scss',
  providers: [{ provide: MonitoredDevices, useExisting: SmokeDetectors }],
  standalone: false,
})
export class SmokeDetailPage extends DeviceDetailPage {}

@NgModule({ declarations: [SmokeDetailPage], imports: [DevicesModule, screenPage(SmokeDetailPage)] })
export class SmokeDetailPageModule {}
