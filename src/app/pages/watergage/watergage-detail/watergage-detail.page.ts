import { Component } from '@angular/core';
import { DeviceDetailPage } from '@app/components/devices/device-detail/device-detail-page';
import { DeviceView } from '@app/components/devices/device-view';
import { DevicesModule } from '@app/components/devices/devices.module';
import { WaterDevice } from '@app/services/water-device';

@Component({
  selector: 'app-watergage-detail',
  templateUrl: '../../../components/devices/device-detail/device-detail-page.html',
  styleUrl: '../../../components/devices/device-detail/device-detail-page.scss',
  imports: [DevicesModule],
})
export class WatergageDetailPage extends DeviceDetailPage {
  /** With the bindings of both ends: where there are two, the records can be narrowed down to one. */
  override showRecords({ deviceId, row }: DeviceView): void {
    const { id, id2 } = row as WaterDevice;
    void this.navigation.navigateForward([this.looks.screens.records, deviceId], { queryParams: { id, id2 } });
  }
}
