import { Component, NgModule } from '@angular/core';
import { DeviceUnbindingPage } from '@app/components/devices/device-unbinding/device-unbinding-page';
import { DeviceView } from '@app/components/devices/device-view';
import { DevicesModule } from '@app/components/devices/devices.module';
import { ElectricalMonitors, searchByAnyId } from '@app/components/devices/electrical-monitors';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';
import { Page } from '@app/services/request/readers';

@Component({
  selector: 'app-electrical-delete',
  templateUrl: '../../../components/devices/device-unbinding/device-unbinding-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ElectricalMonitors }],
  standalone: false,
})
export class ElectricalDeletePage extends DeviceUnbindingPage {
  override searches = [searchByAnyId];
  override searchKind = searchByAnyId;
  override readonly action = '删除';

  /** Only what is seen ticked is unbound. */
  protected override taken(_page: Page<DeviceView>, pageIndex: number): void {
    if (pageIndex === 1) this.selection.clear();
  }
}

@NgModule({ declarations: [ElectricalDeletePage], imports: [DevicesModule, screenPage(ElectricalDeletePage)] })
export class ElectricalDeletePageModule {}
