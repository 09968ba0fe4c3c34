/*
 * Sets up the shared unbinding page for smoke detectors. The subclass adds no logic of its own and
 * differs from its base by its metadata.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceUnbindingPage } from '@app/components/devices/device-unbinding/device-unbinding-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SmokeDetectors } from '@app/components/devices/smoke-detectors';
import { screenPage } from '@app/screen';

/**
 * Code that injects MonitoredDevices in this page or its children gets the existing SmokeDetectors
 * instance, not a new one.
 */
@Component({
  selector: 'app-delete-smoke',
  templateUrl: '../../../components/devices/device-unbinding/device-unbinding-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  providers: [{ provide: MonitoredDevices, useExisting: SmokeDetectors }],
  standalone: false,
})
export class DeleteSmokePage extends DeviceUnbindingPage {}

@NgModule({ declarations: [DeleteSmokePage], imports: [DevicesModule, screenPage(DeleteSmokePage)] })
export class DeleteSmokePageModule {}
