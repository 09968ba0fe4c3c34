/*
 * Lists electrical-fire events of a period and draws them per day as bars and per type as a chart.
 * Both drawings come from one request for the counts of each day, so they cannot disagree. A
 * missing result is flagged rather than drawn as zero.
 */
import { Component, inject } from '@angular/core';
import { AlarmEventListBase } from '@app/components/devices/alarm-events/alarm-event-list-page';
import { AlarmEvents, EventCounts } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { ElectricalEvents } from '@app/components/devices/alarm-events/electrical-events';
import { dayBarsOf } from '@app/components/devices/alarm-events/event-days';
import type { EventDay } from '@app/components/devices/alarm-events/watched-events';
import { DeviceFilter, PlaceFilter, filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { ElectricalAlarmEvent } from '@app/services/electrical-fire.service';
import { sinceYesterday } from '@app/services/period';
import { isMissing } from '@app/services/request/readers';
import { sumOf } from '@app/services/utilities';

/** Events of all electrical-fire monitors, by default since yesterday. */
@Component({
  selector: 'app-alarm-event',
  templateUrl: '../../../components/devices/alarm-events/alarm-event-list-page.html',
  imports: [AlarmEventsModule],
})
export class ElectricalAlarmEventPage extends AlarmEventListBase<ElectricalAlarmEvent> {
  /**
   * The cast is not checked at run time: AlarmEvents has to be provided as ElectricalEvents from
   * outside, since this decorator provides nothing.
   */
  override readonly events = inject(AlarmEvents) as ElectricalEvents;
  override period = sinceYesterday();

  /** Keeps the selected places and devices. */
  override reset(): void {
    // The groups are reset first, so that the renewed list starts from their cleared state.
    for (const group of this.groups) group.reset();
    void this.pages.renew();
  }

  /** Offers the check points and names of all monitored devices, not only those of electrical-fire monitors. */
  protected override makeFilter(): PlaceFilter {
    return new DeviceFilter({ ...filteredKinds(this.kind), places: {} });
  }

  protected override goHandlingPage(event: ElectricalAlarmEvent): void {
    void this.navigation.navigateForward(`/${this.kind.handling.page}`, { queryParams: event });
  }

  protected override loadChartData(): void {
    // Drops a running request, whose late reply would otherwise replace the counts of a newer
    // period.
    this.counting.unsubscribe();
    this.isUncounted = false;
    this.counting = this.events.countDays(this.period).subscribe((days) => {
      this.isUncounted = isMissing(days);
      // Takes over the missing value, so that bars of an earlier period do not remain.
      if (isMissing(days)) this.dayBars = days;
      else this.drawDays(days);
    });
  }

  private drawDays(days: readonly EventDay[]): void {
    this.dayBars = dayBarsOf(this.kind, days);
    // Adds up each type over the days: 2, 0 and 3 give 5. The leading 0 leaves sumOf a number to
    // add when there are no days.
    const sums = this.kind.events.types.map(({ key }) => [key, sumOf([0, ...days.map(({ counts }) => counts[key])])]);
    this.initChart(Object.fromEntries(sums) as EventCounts);
  }
}
