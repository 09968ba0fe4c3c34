/*
 * Provides the device information screen for electrical monitors, declared in an NgModule. The
 * inherited page asks for MonitoredDevices and receives ElectricalMonitors through the provider,
 * while the two overrides set how devices are searched.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceInformationPage } from '@app/components/devices/device-information/device-information-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { ElectricalMonitors, searchByAnyId } from '@app/components/devices/electrical-monitors';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-edit-list',
  templateUrl: '../../../components/devices/device-information/device-information-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ElectricalMonitors }],
  standalone: false,
})
export class ElectricEditListPage extends DeviceInformationPage {
  /**
   * The list offers one kind of search, and the field below selects the same one, so the selected
   * kind is among those offered. Change both together.
   */
  override searches = [searchByAnyId];
  override searchKind = searchByAnyId;
}

@NgModule({ declarations: [ElectricEditListPage], imports: [DevicesModule, screenPage(ElectricEditListPage)] })
export class EditListPageModule {}
