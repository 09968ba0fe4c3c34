import { Component } from '@angular/core';
import { DeviceListPage } from '@app/components/devices/device-list/device-list-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { DevicesQuery } from '@app/components/devices/monitored-devices';

@Component({
  selector: 'app-fire-hydrant-list',
  templateUrl: '../../../components/devices/device-list/device-list-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  imports: [DevicesModule],
})
export class FireHydrantListPage extends DeviceListPage {
  protected override criteria(): DevicesQuery {
    return { status: 1, ...super.criteria() };
  }
}
