/*
 * Provides the screen to delete electrical monitors, built on the shared unbinding page with
 * ElectricalMonitors as its devices. It remembers the criteria of the last rows taken, so that
 * ticks survive a reload of the same search but not a change of it.
 */
import { Component, NgModule } from '@angular/core';
import { DeviceUnbindingPage } from '@app/components/devices/device-unbinding/device-unbinding-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { ElectricalMonitors, searchByAnyId } from '@app/components/devices/electrical-monitors';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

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
  override readonly ticksAll = false;

  private asked = '';

  /** Other rows come without ticks; the same ones keep theirs. */
  protected override taken(): void {
    // The criteria are compared as JSON text, because two objects with equal content would still
    // differ under `!==`. The order of the keys counts too.
    const asked = JSON.stringify(this.criteria());
    if (asked !== this.asked) this.selection.clear();
    this.asked = asked;
  }
}

@NgModule({ declarations: [ElectricalDeletePage], imports: [DevicesModule, screenPage(ElectricalDeletePage)] })
export class ElectricalDeletePageModule {}
