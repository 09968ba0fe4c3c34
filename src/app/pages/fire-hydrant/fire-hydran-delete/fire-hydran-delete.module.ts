import { Component, NgModule } from '@angular/core';
import { DeviceUnbindingPage } from '@app/components/devices/device-unbinding/device-unbinding-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { Hydrants } from '@app/components/devices/hydrants';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { searchByName } from '@app/kinds/device-kind';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-fire-hydran-delete',
  templateUrl: '../../../components/devices/device-unbinding/device-unbinding-page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  providers: [{ provide: MonitoredDevices, useExisting: Hydrants }],
  standalone: false,
})
export class FireHydranDeletePage extends DeviceUnbindingPage {
  override searches = [searchByName(), ...this.kind.searches];
  override searchKind = this.searches[0];
  override readonly action = '删除';

  /** What is ticked is unbound without a question. */
  override confirm(): void {
    void this.unbind();
  }
}

@NgModule({ declarations: [FireHydranDeletePage], imports: [DevicesModule, screenPage(FireHydranDeletePage)] })
export class FireHydranDeletePageModule {}
