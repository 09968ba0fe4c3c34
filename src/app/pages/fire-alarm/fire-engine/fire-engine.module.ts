import { Component, NgModule } from '@angular/core';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { EventHistoryPage } from '@app/components/devices/alarm-events/event-history-page';
import { FireEvents } from '@app/components/devices/alarm-events/fire-events';
import { EventDay } from '@app/components/devices/alarm-events/watched-events';
import { screenPage } from '@app/screen';
import { EventQuery } from '@app/services/alarm-event';
import { LiveConnection } from '@app/services/live-connection';
import { Paging } from '@app/services/request/readers';

@Component({
  selector: 'app-fire-engine',
  templateUrl: '../../../components/devices/alarm-events/alarm-event-list-page.html',
  providers: [{ provide: AlarmEvents, useExisting: FireEvents }],
  standalone: false,
})
export class FireEnginePage extends EventHistoryPage {
  readonly live = new LiveConnection(() => this.readAnew(), { mark: 's' });
  /** The days come with the list, but once they are there they stay as they are when only the list is filtered. */
  private isFiltering = false;
  /** Of the load that was asked for last: only that one is answered. */
  private hasDays = true;

  override filterDone(): void {
    this.isFiltering = true;
    super.filterDone();
    this.isFiltering = false;
  }

  protected override criteria(): EventQuery {
    this.hasDays = !this.isFiltering || !this.ring;
    return super.criteria();
  }

  /** `flag` is false only for a new filter, which leaves the days as they are. */
  protected override fetch(query: EventQuery & Paging) {
    return super.fetch({ ...query, flag: this.hasDays || query.pageIndex > 1 });
  }

  protected override setBarChartData(days: EventDay[]): void {
    if (this.hasDays) super.setBarChartData(days);
  }
}

@NgModule({ declarations: [FireEnginePage], imports: [AlarmEventsModule, screenPage(FireEnginePage)] })
export class FireEnginePageModule {}
