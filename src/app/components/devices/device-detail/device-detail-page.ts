import { Directive, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { Subscription, finalize } from 'rxjs';
import { prepareCharts } from '@app/components/charts/chart.component';
import { DeviceView } from '@app/components/devices/device-view';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { GestureEvent, RefreshablePage } from '@app/components/lists/refreshable-page';
import { CommonService } from '@app/services/common.service';
import { isMissing } from '@app/services/request/readers';

/** Base class of screens that show the data, current status and history of one monitored device. */
@Directive()
export abstract class DeviceDetailPage extends RefreshablePage implements OnInit {
  protected readonly devices = inject(MonitoredDevices);
  readonly config = this.devices.kind.devices;
  protected override readonly constructorName = this.config.shownBy.detail;
  readonly deviceId = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  device?: DeviceView;
  /** Set if there is no device to show: an empty list if it was unbound, or `Missing` if the request failed. */
  none?: readonly never[];
  hasEditPermission = this.config.isOpenToAll ?? false;

  protected readonly navigation = inject(NavController);
  private readonly commonService = inject(CommonService);
  private loading?: Subscription;

  /** Why the device that is shown may be outdated, or an empty string. */
  get staleReason(): string {
    if (!this.device) return '';
    if (this.loading?.closed === false) return '正在刷新';
    return isMissing(this.none) ? this.none.why : '';
  }

  ngOnInit(): void {
    prepareCharts();
    this.doRefresh();
  }

  doRefresh(event?: GestureEvent): void {
    this.loadPermission();
    this.loadDevice(event);
  }

  protected override loadStates(): void {
    this.loadDevice();
  }

  edit(): void {
    void this.navigation.navigateForward([this.config.screens.editing, this.deviceId]);
  }

  /** Opens the records of the device. `id2` lets that screen filter them by sensor, if the device has two. */
  showRecords({ id, id2, deviceId }: DeviceView): void {
    const { screens, recordsOfBinding } = this.config;
    void this.navigation.navigateForward([screens.records, recordsOfBinding ? id : deviceId], { queryParams: { id, id2 } });
  }

  protected show(device: DeviceView): void {
    this.device = device;
  }

  private loadDevice(event?: GestureEvent): void {
    this.loading?.unsubscribe();
    this.none = undefined;
    this.loading = this.devices
      .findOne(this.deviceId)
      .pipe(finalize(() => event?.target.complete()))
      .subscribe((found) => {
        if (found && !isMissing(found)) return this.show(found);
        this.none = found ?? [];
        // The device was unbound, so its old data must not stay visible.
        if (!found) this.device = undefined;
      });
  }

  private loadPermission(): void {
    if (this.config.isOpenToAll) return;
    const { editPermission, devices } = this.devices.kind;
    this.commonService.holds(editPermission, devices.limitsPermission).subscribe((may) => (this.hasEditPermission = may));
  }
}
