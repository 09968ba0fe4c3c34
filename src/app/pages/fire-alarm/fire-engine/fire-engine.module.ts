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
  /** Whether only the filters have changed. The daily figures do not depend on them, so they are not loaded again. */
  private isFiltering = false;
  /** Whether the latest request includes the daily figures. */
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

  /** `flag: false` requests the list without the daily figures. */
  protected override fetch(query: EventQuery & Paging) {
    return super.fetch({ ...query, flag: this.hasDays || query.pageIndex > 1 });
  }

  protected override setBarChartData(days: EventDay[]): void {
    if (this.hasDays) super.setBarChartData(days);
  }
}

@NgModule({ declarations: [FireEnginePage], imports: [AlarmEventsModule, screenPage(FireEnginePage)] })
export class FireEnginePageModule {}
