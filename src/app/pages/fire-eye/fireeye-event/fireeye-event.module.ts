import { Component, NgModule } from '@angular/core';
import { AlarmEventListBase } from '@app/components/devices/alarm-events/alarm-event-list-page';
import { AlarmEvents, EventCounts } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { EyeEvents } from '@app/components/devices/alarm-events/eye-events';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { screenPage } from '@app/screen';
import { EventPeriod } from '@app/services/alarm-event';

@Component({
  selector: 'app-fireeye-event',
  templateUrl: '../../../components/devices/alarm-events/alarm-event-list-page.html',
  providers: [{ provide: AlarmEvents, useExisting: EyeEvents }],
  standalone: false,
})
export class FireeyeEventPage extends AlarmEventListBase {
  override readonly pageSize = 10;
  protected override readonly searchesAsTyped = true;
  private eventTotalCount?: number;

  override get eventTotal(): number | undefined {
    return this.ring && this.eventTotalCount;
  }

  /** Clears the selection, but does not end the selection mode. */
  override doRefresh(event?: GestureEvent): void {
    const { processing } = this.batch;
    super.doRefresh(event);
    this.batch.processing = processing;
  }

  /** Keeps the selected events, unlike the event lists of other devices. */
  override refreshChart(period: EventPeriod): void {
    this.changePeriod(period);
  }

  protected override initChart(counts: EventCounts): void {
    super.initChart(counts);
    this.eventTotalCount = counts['totalCount'] ?? 0;
  }
}

@NgModule({ declarations: [FireeyeEventPage], imports: [AlarmEventsModule, screenPage(FireeyeEventPage)] })
export class FireeyeEventPageModule {}
