/*
 * Sets up the shared editing page for smoke detectors. It has the same providers and styles as the
 * page for adding one, but another base class and template.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceEditingPage } from '@app/components/devices/device-form/device-editing-page';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SmokeDetectors } from '@app/components/devices/smoke-detectors';
import { screenPage } from '@app/screen';

/**
 * Each opened page gets its own LabelScan, whereas SmokeDetectors is the instance that other pages
 * use too.
 */
@Component({
  selector: 'app-edit-device',
  templateUrl: '../../../components/devices/device-form/device-editing-page.html',
  styleUrl: '../../../components/devices/device-form/device-form.scss',
  providers: [{ provide: MonitoredDevices, useExisting: SmokeDetectors }, LabelScan],
  standalone: false,
})
export class EditSmokePage extends DeviceEditingPage {}

@NgModule({ declarations: [EditSmokePage], imports: [DevicesModule, screenPage(EditSmokePage)] })
export class EditDevicePageModule {}
