/*
 * Provides the device editing screen for electrical monitors. The page inherits all its behaviour
 * from DeviceEditingPage and reuses the shared template and styles. What makes it electrical is
 * the provider, which answers requests for MonitoredDevices with ElectricalMonitors.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceEditingPage } from '@app/components/devices/device-form/device-editing-page';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { DevicesModule } from '@app/components/devices/devices.module';
import { ElectricalMonitors } from '@app/components/devices/electrical-monitors';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

/**
 * `useExisting` hands out the ElectricalMonitors instance that already exists instead of creating
 * a second one. LabelScan gets a new instance with each page.
 */
@Component({
  selector: 'app-edit-device-detail',
  templateUrl: '../../../components/devices/device-form/device-editing-page.html',
  styleUrl: '../../../components/devices/device-form/device-form.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ElectricalMonitors }, LabelScan],
  standalone: false,
})
export class EditDeviceDetailPage extends DeviceEditingPage {}

@NgModule({ declarations: [EditDeviceDetailPage], imports: [DevicesModule, screenPage(EditDeviceDetailPage)] })
export class EditDeviceDetailPageModule {}
