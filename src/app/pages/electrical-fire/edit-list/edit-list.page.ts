/*
 * Provides the device information page as a standalone component that searches by any id. It has
 * no provider for MonitoredDevices, so an injector above it must supply one if the page asks for
 * it.
 */
import { Component } from '@angular/core';
import { DeviceInformationPage } from '@app/components/devices/device-information/device-information-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { searchByAnyId } from '@app/components/devices/electrical-monitors';

@Component({
  selector: 'app-edit-list',
  templateUrl: '../../../components/devices/device-information/device-information-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  imports: [DevicesModule],
})
export class ElectricEditListPage extends DeviceInformationPage {
  override searches = [searchByAnyId];
  override searchKind = searchByAnyId;
}
