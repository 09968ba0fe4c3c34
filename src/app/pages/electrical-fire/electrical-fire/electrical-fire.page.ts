/*
 * Provides the device list as a standalone component whose query also carries the places chosen in
 * the filter.
 */
import { Component } from '@angular/core';
import { filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { DeviceListPage } from '@app/components/devices/device-list/device-list-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { DevicesQuery } from '@app/components/devices/monitored-devices';

@Component({
  selector: 'app-electrical-fire',
  templateUrl: '../../../components/devices/device-list/device-list-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  imports: [DevicesModule],
})
export class ElectricalFirePage extends DeviceListPage {
  /**
   * Starts with the places and lays the inherited criteria over them, so the base class decides
   * any key they share.
   */
  protected override criteria(): DevicesQuery {
    return { ...filteredKinds(this.kind).places, ...super.criteria() };
  }
}
