import { Component, NgModule } from '@angular/core';
import { DeviceListPage } from '@app/components/devices/device-list/device-list-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { Hydrants } from '@app/components/devices/hydrants';
import { DevicesQuery, MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-fire-hydrant-list',
  templateUrl: '../../../components/devices/device-list/device-list-page.html',
  styleUrls: [
    '../../../components/devices/device-list/device-row.scss',
    '../../../components/devices/device-list/device-list-page.scss',
  ],
  providers: [{ provide: MonitoredDevices, useExisting: Hydrants }],
  standalone: false,
})
export class FireHydrantListPage extends DeviceListPage {
  protected override criteria(): DevicesQuery {
    return { status: 1, ...super.criteria() };
  }
}

@NgModule({ declarations: [FireHydrantListPage], imports: [DevicesModule, screenPage(FireHydrantListPage)] })
export class FireHydrantListPageModule {}
