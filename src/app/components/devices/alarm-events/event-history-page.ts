import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { AlarmEvent, EventPeriod } from '@app/services/alarm-event';
import { Newest } from '@app/services/newest';
import { monthToDate, periodOf } from '@app/services/period';
import { Page } from '@app/services/request/readers';
import { sumOf } from '@app/services/utilities';
import { ChartPageBase } from './chart-page-base';
import { dayBarsOf } from './event-days';
import { EventDay } from './watched-events';

const offline = '离线';

/** Base class of screens with all events of a period, both active and past, and a chart of the daily counts. */
@Directive()
export abstract class EventHistoryPage extends ChartPageBase {
  override readonly title = '历史记录';
  override period = this.findPeriod();
  private total?: number;
  private readonly days = new Newest();

  override get eventTotal(): number | undefined {
    return (this.ring && this.total) ?? super.eventTotal;
  }

  protected override loadChartData(): void {
    super.loadChartData();
    void this.loadAround();
  }

  protected async loadAround(): Promise<boolean> {
    if (this.isForAllTime) return true;
    const areCounted = await this.days.ask(this.events.countDays(this.period), (days) => this.setBarChartData(days));
    this.isUncounted = !areCounted && !this.ring;
    return areCounted;
  }

  protected override taken(page: Page<AlarmEvent>, pageIndex: number): void {
    super.taken(page, pageIndex);
    const days = pageIndex === 1 && this.events.daysWith(page);
    if (days) this.setBarChartData(days);
  }

  protected setBarChartData(days: EventDay[]): void {
    this.total = sumOf(days.map(({ total }) => total));
    this.ring = dayBarsOf(this.kind, days);
  }

  /** If a message without an event id opened this screen, shows the offline events of the day in the message. */
  private findPeriod(): EventPeriod {
    const { queryParamMap } = inject(ActivatedRoute).snapshot;
    const time = queryParamMap.get('messStr') && queryParamMap.get('time');
    if (!time) return monthToDate();
    this.groups[0].set([offline]);
    return periodOf(time, time);
  }
}
