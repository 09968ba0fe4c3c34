/*
 * Provides the deletion page as a standalone component on top of the shared unbinding page. It
 * keeps the last criteria as text and drops the selection when they differ, so devices ticked
 * under one search are not carried into another.
 */
import { Component } from '@angular/core';
import { DeviceUnbindingPage } from '@app/components/devices/device-unbinding/device-unbinding-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { searchByAnyId } from '@app/components/devices/electrical-monitors';

@Component({
  selector: 'app-electrical-delete',
  templateUrl: '../../../components/devices/device-unbinding/device-unbinding-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  imports: [DevicesModule],
})
export class ElectricalDeletePage extends DeviceUnbindingPage {
  override searches = [searchByAnyId];
  override searchKind = searchByAnyId;
  override readonly action = '删除';

  private asked = '';

  /** Clears the selection when the search has changed. */
  protected override taken(): void {
    const asked = JSON.stringify(this.criteria());
    // Compare before `asked` is overwritten below, otherwise a change would go unnoticed.
    if (asked !== this.asked) this.selection.clear();
    this.asked = asked;
  }
}
