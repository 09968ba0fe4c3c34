/*
 * Sets up the shared device binding page for smoke detectors. The page logic is inherited, and the
 * providers decide which kind of device it works on.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceBindingPage } from '@app/components/devices/device-form/device-binding-page';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SmokeDetectors } from '@app/components/devices/smoke-detectors';
import { screenPage } from '@app/screen';

/**
 * useExisting shares the one SmokeDetectors instance, while LabelScan is created anew for each
 * page and destroyed with it.
 */
@Component({
  selector: 'app-add-device',
  templateUrl: '../../../components/devices/device-form/device-binding-page.html',
  styleUrl: '../../../components/devices/device-form/device-form.scss',
  providers: [{ provide: MonitoredDevices, useExisting: SmokeDetectors }, LabelScan],
  standalone: false,
})
export class AddSmokePage extends DeviceBindingPage {}

@NgModule({ declarations: [AddSmokePage], imports: [DevicesModule, screenPage(AddSmokePage)] })
export class AddDevicePageModule {}
