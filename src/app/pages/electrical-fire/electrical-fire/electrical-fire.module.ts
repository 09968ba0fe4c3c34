/*
 * Lists the electrical monitors, with ElectricalMonitors standing in for MonitoredDevices in the
 * shared list page. Its query combines the places of the filter for this kind of device with the
 * criteria of the base class.
 */
import { Component, NgModule } from '@angular/core';
import { filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { DeviceListPage } from '@app/components/devices/device-list/device-list-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { ElectricalMonitors } from '@app/components/devices/electrical-monitors';
import { DevicesQuery, MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-electrical-fire',
  templateUrl: '../../../components/devices/device-list/device-list-page.html',
  styleUrls: [
    '../../../components/devices/device-list/device-row.scss',
    '../../../components/devices/device-list/device-list-page.scss',
  ],
  providers: [{ provide: MonitoredDevices, useExisting: ElectricalMonitors }],
  standalone: false,
})
export class ElectricalFirePage extends DeviceListPage {
  protected override criteria(): DevicesQuery {
    // The later spread wins: if both parts have the same key, the value of the base class replaces
    // the place from the filter, even if that value is undefined.
    return { ...filteredKinds(this.kind).places, ...super.criteria() };
  }
}

@NgModule({ declarations: [ElectricalFirePage], imports: [DevicesModule, screenPage(ElectricalFirePage)] })
export class ElectricalFirePageModule {}
