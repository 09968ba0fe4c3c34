import { Injectable } from '@angular/core';

/** Name of a screen that reloads after changes: its own name, or its URL. */
export type ScreenName =
  | `/${string}`
  | 'AcoustoDetailsPage'
  | 'AcoustoDevicePage'
  | 'AcoustoEditListPage'
  | 'DeviceListPage'
  | 'EditListPage'
  | 'ElectricDeviceDetailsPage'
  | 'ElectricalAlarmEventPage'
  | 'ElectricalFirePage'
  | 'EyeDeviceListPage'
  | 'FireHydrantDetailPage'
  | 'FireHydrantListPage'
  | 'FireListPage'
  | 'ImmersionDetailPage'
  | 'ImmersionListPage'
  | 'OfflineDeviceListPage'
  | 'OfflinePatrolRecordPage'
  | 'OfflineTaskListPage'
  | 'PatrolRecordPage'
  | 'PointInfoPage'
  | 'PublishListPage'
  | 'SmokeDetailPage'
  | 'SmokeDeviceListPage'
  | 'SubtaskListPage'
  | 'TaskListPage'
  | 'WatergageDetailPage'
  | 'WatergageListPage'
  | 'acoustoEventPage'
  | 'earlyEventPage'
  | 'faultDetailsPage'
  | 'faultRepairPage'
  | 'fireeyeEventPage'
  | 'hydrantEventPage'
  | 'immersionEventPage'
  | 'smokeEventPage'
  | 'waterEventPage';

/** Remembers which screens show data that was changed elsewhere. Each of them reloads the next time it is shown. */
@Injectable({ providedIn: 'root' })
export class RefreshService {
  changes = 0;
  /** The value of `changes` at the last change, by screen name. */
  private readonly needRefreshPages = new Map<ScreenName, number>();

  addPage(name: ScreenName): void {
    this.needRefreshPages.set(name, ++this.changes);
  }

  /** Whether a screen must reload. `since` is the value of `changes` when it last loaded its data. */
  isNeedRefresh(name: ScreenName, since = 0): boolean {
    return (this.needRefreshPages.get(name) ?? 0) > since;
  }
}
