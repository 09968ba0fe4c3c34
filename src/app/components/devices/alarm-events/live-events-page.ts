import { Directive } from '@angular/core';
import { EventQuery } from '@app/services/alarm-event';
import { formatDate } from '@app/services/utilities';
import { ChartPageBase } from './chart-page-base';
import { ChipGroup } from './chip-group';
import { DeviceSummary } from './watched-events';

/** What goes on just now: the devices of a kind, and those of today's events that last. */
@Directive()
export abstract class LiveEventsPage extends ChartPageBase {
  override readonly title = this.looks.title;
  override readonly heading = this.looks.heading;
  readonly history = this.looks.history;
  readonly columns = [...this.looks.columns];
  override period = { createTime: formatDate(new Date()), endTime: formatDate(new Date()) };
  summary: DeviceSummary = { total: 0, online: 0, devices: [], rings: [] };

  protected override loadChartData(): void {
    this.counting.unsubscribe();
    this.isUncounted = false;
    this.counting = this.events.watch(this.period).subscribe({
      next: (found) => this.show({ ...this.summary, ...found }),
      complete: () => (this.isUncounted = !this.summary.rings.length),
    });
  }

  protected show(summary: DeviceSummary): void {
    const { rings } = this.summary;
    // Rings that say the same are not drawn anew with each notice of a change.
    const isSame = JSON.stringify(rings) === JSON.stringify(summary.rings);
    this.summary = isSame ? { ...summary, rings } : summary;
  }

  protected loadAround(): void {
    this.loadChartData();
  }

  protected override choices(): EventQuery {
    return { ...super.choices(), recoverStatus: this.looks.lasting };
  }

  protected override makeGroups(): ChipGroup[] {
    const groups = super.makeGroups();
    return this.kind.events.live!.filters.flatMap((filter) => groups.find(({ name }) => name === filter) ?? []);
  }
}
