import { Component } from '@angular/core';
import { DeviceUnbindingPage } from '@app/components/devices/device-unbinding/device-unbinding-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { searchByName } from '@app/kinds/device-kind';

@Component({
  selector: 'app-fire-hydran-delete',
  templateUrl: '../../../components/devices/device-unbinding/device-unbinding-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  imports: [DevicesModule],
})
export class FireHydranDeletePage extends DeviceUnbindingPage {
  override searches = [searchByName(), ...this.kind.searches];
  override searchKind = this.searches[0];
  override readonly action = '删除';

  /** Unbinds the selected hydrants without a confirmation. */
  protected override ask(): void {
    void this.unbind();
  }
}
