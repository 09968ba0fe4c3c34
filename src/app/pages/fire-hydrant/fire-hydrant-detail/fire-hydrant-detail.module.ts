import { Component, NgModule } from '@angular/core';
import { DeviceDetailPage } from '@app/components/devices/device-detail/device-detail-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { Hydrants } from '@app/components/devices/hydrants';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-fire-hydrant-detail',
  templateUrl: '../../../components/devices/device-detail/device-detail-page.html',
  styleUrl: '../../../components/devices/device-detail/device-detail-page.scss',
  providers: [{ provide: MonitoredDevices, useExisting: Hydrants }],
  standalone: false,
})
export class FireHydrantDetailPage extends DeviceDetailPage {}

@NgModule({ declarations: [FireHydrantDetailPage], imports: [DevicesModule, screenPage(FireHydrantDetailPage)] })
export class FireHydrantDetailPageModule {}
