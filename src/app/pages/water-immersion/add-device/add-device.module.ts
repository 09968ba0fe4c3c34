/*
 * Provides the screen that binds an immersion sensor. The page adds no code: behaviour comes from
 * `DeviceBindingPage`, the markup from its shared template, and the device kind from the provider.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceBindingPage } from '@app/components/devices/device-form/device-binding-page';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { ImmersionSensors } from '@app/components/devices/water-devices';
import { screenPage } from '@app/screen';

/**
 * `useExisting` passes on the instance of `ImmersionSensors` that is already injectable, whereas
 * `LabelScan` is created anew with each page.
 */
@Component({
  selector: 'app-add-device',
  templateUrl: '../../../components/devices/device-form/device-binding-page.html',
  styleUrl: '../../../components/devices/device-form/device-form.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ImmersionSensors }, LabelScan],
  standalone: false,
})
export class AddImmersionPage extends DeviceBindingPage {}

@NgModule({ declarations: [AddImmersionPage], imports: [DevicesModule, screenPage(AddImmersionPage)] })
export class AddDevicePageModule {}
