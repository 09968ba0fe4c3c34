/*
 * Loads the device summary that accompanies the event list and keeps it usable when a request
 * fails. loadChartData starts loadAround, which merges each answer of the kind's watch into
 * summary through show. The query and the filter groups come from the base class and are narrowed
 * by the live configuration of the kind.
 */
import { Directive, inject } from '@angular/core';
import { EventPeriod, EventQuery } from '@app/services/alarm-event';
import { Newest } from '@app/services/newest';
import { sinceYesterday } from '@app/services/period';
import { Missing } from '@app/services/request/readers';
import { Reasons } from '@app/services/request/reasons';
import { ChartPageBase } from './chart-page-base';
import { ChipGroup } from './chip-group';
import { DeviceSummary } from './watched-events';

/** Base class of live screens, which show the status of all devices and the active events since yesterday. */
@Directive()
export abstract class LiveEventsPage extends ChartPageBase {
  override readonly title = this.config.title;
  override readonly heading = this.config.heading;
  readonly history = this.kind.events.screen;
  readonly columns = [...this.config.columns];
  override period = sinceYesterday();
  summary: DeviceSummary = { rings: [] };

  private readonly sums = new Newest();
  private readonly reasons = inject(Reasons);

  override changePeriod(period: EventPeriod): void {
    // The old rings go first, so that a failure for the new period leaves none and sets
    // isUncounted. Devices and totals stay.
    this.summary = { ...this.summary, rings: [] };
    super.changePeriod(period);
  }

  protected override loadChartData(): void {
    this.isUncounted = false;
    void this.loadAround();
  }

  protected async loadAround(): Promise<boolean> {
    const areCounted = await this.sums.ask(this.events.watch(this.period), (found) => this.show({ ...this.summary, ...found }));
    this.isUncounted = !areCounted && !this.summary.rings.length;
    // A failure fills devices only while they are undefined, so a failed refresh keeps the rows
    // already known.
    if (!areCounted) this.summary.devices ??= Missing.because(this.reasons.latest);
    return areCounted;
  }

  protected show(summary: DeviceSummary): void {
    this.summary = summary;
  }

  protected override choices(): EventQuery {
    return { ...super.choices(), recoverStatus: this.config.activeStatus };
  }

  protected override makeGroups(): ChipGroup[] {
    const groups = super.makeGroups();
    // Follows the order of the configured filters and drops names without a group.
    return this.kind.events.live!.filters.flatMap((filter) => groups.find(({ name }) => name === filter) ?? []);
  }
}
