import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { Subscription } from 'rxjs';
import { ChartOption, prepareCharts } from '@app/components/charts/chart.component';
import { ringOption } from '@app/components/charts/ring';
import { EyeEvents } from '@app/components/devices/alarm-events/eye-events';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { fireEye } from '@app/kinds/fire-eye';
import { EventQuery } from '@app/services/alarm-event';
import { CommonService } from '@app/services/common.service';
import { FireEyeDevice, FireEyeEvent, FireEyeEventCounts, FireEyeService } from '@app/services/fire-eye.service';
import { sinceYesterday } from '@app/services/period';
import { Paging, isMissing } from '@app/services/request/readers';

/** Details of a camera: the number of its events in a period, by default since yesterday, and the list of all events. */
@Component({
  selector: 'app-fireeye-device-detail',
  templateUrl: 'fireeye-device-detail.page.html',
  styleUrl: 'fireeye-device-detail.page.scss',
  standalone: false,
})
export class FireeyeDeviceDetailPage extends PagedListPage<FireEyeEvent, EventQuery> {
  readonly id = Number(inject(ActivatedRoute).snapshot.queryParamMap.get('id'));
  readonly events = inject(EyeEvents);
  period = sinceYesterday();
  topCards?: FireEyeDevice;
  /** Undefined while loading, [] afterwards, a `Missing` after an error. */
  none?: readonly never[];
  option?: ChartOption;
  /** Whether the number of events could not be loaded. */
  isUncounted = false;
  hasEditPermission = false;

  private counting = new Subscription();
  private readonly fireEyeService = inject(FireEyeService);
  private readonly commonService = inject(CommonService);
  private readonly calendar = inject(RangeCalendarService);
  private readonly navigation = inject(NavController);

  override ionViewWillEnter(): void {
    this.loadCamera();
    // The user may have handled an event on the previous screen.
    if (this.isReturn) void this.pages.refresh();
    this.commonService.holds(fireEye.editPermission).subscribe((may) => (this.hasEditPermission = may));
  }

  override ionViewDidEnter(): void {
    super.ionViewDidEnter();
    prepareCharts();
    this.loadCounts();
  }

  protected override loadStates(): void {
    this.loadCamera();
    this.loadCounts();
    void this.pages.refresh();
  }

  loadCamera(): void {
    this.none = undefined;
    this.fireEyeService.getDeviceSingleData({ id: this.id }).subscribe((camera) => {
      this.none = isMissing(camera) ? camera : [];
      // An unbound camera is undefined and no longer shown. After an error, the previous data stay.
      if (!isMissing(camera)) this.topCards = camera;
    });
  }

  async openCalendar(): Promise<void> {
    const period = await this.calendar.pickPeriod(this.period);
    if (!period) return;
    this.period = period;
    // Otherwise, the counts of the previous period would stay if the request fails.
    this.option = undefined;
    this.loadCounts();
  }

  open({ id, fireEyeDeviceId, deviceId, faultEventType }: FireEyeEvent): void {
    void this.navigation.navigateForward(['/fireeye-handling', { id, fireEyeDeviceId, deviceId, faultEventType }]);
  }

  protected fetch(query: EventQuery & Paging) {
    return this.fireEyeService.fireeyeEventListData(query);
  }

  protected override criteria(): EventQuery {
    return { orderCols: ['createTime'], orderDesc: true, fireEyeDeviceId: this.id };
  }

  loadCounts(): void {
    const { createTime: startTime, endTime } = this.period;
    this.isUncounted = false;
    this.counting.unsubscribe();
    const counts = this.fireEyeService.loadFireEventReasonCount({ fireEyeDeviceId: this.id, startTime, endTime });
    this.counting = counts.subscribe((found) => {
      this.isUncounted = !found;
      this.option = found && this.draw(found);
    });
  }

  private draw(counts: FireEyeEventCounts): ChartOption {
    const slices = fireEye.events.types.map(({ name, key, color }) => ({ name, color, value: counts[key] ?? 0 }));
    return ringOption({ slices, centre: { text: '总数', value: counts.totalCount }, radius: [25, 50], hasLegend: true });
  }
}
