import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { Subscription } from 'rxjs';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { fireEye } from '@app/kinds/fire-eye';
import { CommonService } from '@app/services/common.service';
import { FireEyeDevice, FireEyeEventCounts, FireEyeService } from '@app/services/fire-eye.service';
import { OverlayService } from '@app/services/overlay.service';
import { Paging } from '@app/services/request/readers';
import { buildParams } from '@app/services/utilities';

const everyType = -1;
const { types } = fireEye.events;

interface CameraQuery {
  videoName?: string;
  eventType?: number;
}

/** List of the project's cameras, which can be filtered by event type. */
@Component({
  selector: 'app-eye-list',
  templateUrl: 'eye-list.page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  standalone: false,
})
export class EyeDeviceListPage extends PagedListPage<FireEyeDevice, CameraQuery> {
  protected override readonly constructorName = 'EyeDeviceListPage';
  override readonly pageSize = 5;
  protected override readonly loadsOnEntry = true;
  protected override readonly searchesAsTyped = true;
  override scrollConfig = { itemHeight: 0, bottom: '5rem' };
  readonly searches = fireEye.searches.slice(0, 1);
  readonly eventCountArr = [
    { text: '摄像机总数', key: 'deviceCount', id: everyType, color: '' },
    ...types.map(({ name, key, code, color }) => ({ text: name, key, id: code!, color })),
  ];
  readonly eventArr = [{ text: '全部', id: everyType }, ...types.map(({ name, code }) => ({ text: name, id: code! }))];
  deviceCount?: number;
  counts?: FireEyeEventCounts;
  eventType = everyType;
  hasEditPermission = false;

  private counting = new Subscription();
  private readonly fireEyeService = inject(FireEyeService);
  private readonly commonService = inject(CommonService);
  private readonly overlays = inject(OverlayService);
  private readonly navigation = inject(NavController);

  override ionViewWillEnter(): void {
    this.loadStates();
  }

  protected override loadStates(): void {
    this.loadAround();
    void this.pages.refresh();
  }

  override doRefresh(event?: GestureEvent): void {
    super.doRefresh(event);
    this.loadAround();
  }

  countOf(key: string): number | undefined {
    return key === 'deviceCount' ? this.deviceCount : this.counts?.[key];
  }

  setType(type: number): void {
    this.eventType = type;
    void this.pages.renew();
    this.loadCounts();
  }

  reset(): void {
    this.eventType = everyType;
    this.filterRefresh();
    this.loadAround();
  }

  async showMore(event: Event): Promise<void> {
    const btns = [
      { name: '绑定', eve: 'add' },
      { name: '解绑', eve: 'delete' },
    ];
    const choice = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, { btns });
    if (choice) void this.navigation.navigateForward(choice === 'add' ? '/fireeye-device-add' : '/fireeye-device-relieve');
  }

  protected fetch(query: CameraQuery & Paging) {
    return this.fireEyeService.getfireDeviceTableData(query);
  }

  protected override criteria(): CameraQuery {
    return buildParams({ videoName: this.query, eventType: this.eventType });
  }

  /** Loads the counts and the permission, which do not depend on the filters. */
  loadAround(): void {
    this.loadCounts();
    this.commonService.holds(fireEye.editPermission).subscribe((may) => (this.hasEditPermission = may));
  }

  private loadCounts(): void {
    this.counting.unsubscribe();
    this.counting = new Subscription();
    this.counting.add(this.fireEyeService.getDeivceMonitorData().subscribe((counts) => (this.deviceCount = counts?.totalCount)));
    this.counting.add(this.fireEyeService.getAbnormalStateData().subscribe((counts) => (this.counts = counts)));
  }
}
