/*
 * Provides the screen that edits an immersion sensor, whose `:id` is in the route. The form logic
 * and template are shared, and the provider makes them work on immersion sensors.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceEditingPage } from '@app/components/devices/device-form/device-editing-page';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { ImmersionSensors } from '@app/components/devices/water-devices';
import { screenPage } from '@app/screen';

/**
 * `LabelScan` is provided here rather than in the module, so each page gets a fresh one that is
 * destroyed with it.
 */
@Component({
  selector: 'app-edit-device',
  templateUrl: '../../../components/devices/device-form/device-editing-page.html',
  styleUrl: '../../../components/devices/device-form/device-form.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ImmersionSensors }, LabelScan],
  standalone: false,
})
export class EditImmersionPage extends DeviceEditingPage {}

@NgModule({ declarations: [EditImmersionPage], imports: [DevicesModule, screenPage(EditImmersionPage)] })
export class EditDevicePageModule {}
