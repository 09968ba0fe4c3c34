/*
 * Shows one electrical-fire monitor. When a device is shown, its raw row is turned into groups of
 * readings and a work state, which are stored for the template.
 */
import { Component } from '@angular/core';
import { AcoustoEventListModule } from '@app/components/devices/alarm-events/acousto-event-list.component';
import { DeviceDetailPage } from '@app/components/devices/device-detail/device-detail-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { DeviceView, StateText } from '@app/components/devices/device-view';
import { ElectricalFireDevice } from '@app/services/electrical-fire.service';
import { ReadingChartsComponent } from './reading-charts.component';
import { LatestData, latestData } from './latest-data';

/**
 * The value type includes undefined, because a status without an entry has no text to show.
 */
const workStates: Record<number, StateText | undefined> = {
  1: { text: '在线', tone: 'normal' },
  2: { text: '故障', tone: 'fault' },
};

/** Details of an electrical-fire monitor: latest readings, charts and alarms. */
@Component({
  selector: 'app-device-details',
  templateUrl: 'device-details.page.html',
  styleUrls: ['../../../components/devices/device-card/device-card.component.scss', 'device-details.page.scss'],
  imports: [AcoustoEventListModule, DevicesModule, ReadingChartsComponent],
})
export class ElectricDeviceDetailsPage extends DeviceDetailPage {
  type: 1 | 2 | 3 = 1;
  latest: LatestData[] = [];
  workState?: StateText;

  /**
   * Narrows the general row of the view to this kind of device, and is undefined while there is no
   * device.
   */
  get row(): ElectricalFireDevice | undefined {
    return this.device?.row as ElectricalFireDevice | undefined;
  }

  protected override show(device: DeviceView): void {
    super.show(device);
    const row = device.row as ElectricalFireDevice;
    this.latest = latestData(row);
    // Number lets the text '1' find the same entry as 1. An unlisted status clears an earlier
    // state.
    this.workState = workStates[Number(row.workStatus)];
  }
}
