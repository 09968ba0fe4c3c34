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

/** One monitored device: who and where it is, what it reports now, and what it reported before. */
@Directive()
export abstract class DeviceDetailPage extends RefreshablePage implements OnInit {
  protected readonly devices = inject(MonitoredDevices);
  readonly looks = this.devices.kind.devices;
  protected override readonly constructorName = this.looks.shownBy.detail;
  readonly deviceId = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  device?: DeviceView;
  /** What came in place of the device; nothing yet while it is loaded. */
  none?: readonly never[];
  hasEditPermission = this.looks.isOpenToAll ?? false;

  protected readonly navigation = inject(NavController);
  private readonly commonService = inject(CommonService);
  private loading?: Subscription;

  get isLoading(): boolean {
    return this.loading?.closed === false;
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
    void this.navigation.navigateForward([this.looks.screens.editing, this.deviceId]);
  }

  /** With the bindings of both ends: where there are two, the records can be narrowed down to one. */
  showRecords({ id, id2, deviceId }: DeviceView): void {
    const { screens, recordsOfBinding } = this.looks;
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
        // It was unbound meanwhile: what it told last is no news of it.
        if (!found) this.device = undefined;
      });
  }

  private loadPermission(): void {
    if (this.looks.isOpenToAll) return;
    const { editPermission, devices } = this.devices.kind;
    this.commonService.holds(editPermission, devices.limitsPermission).subscribe((may) => (this.hasEditPermission = may));
  }
}
