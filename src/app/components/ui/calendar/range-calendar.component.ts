import { Component, Injectable, Input, OnInit, inject } from '@angular/core';
import { EventPeriod } from '@app/services/alarm-event';
import { OverlayService } from '@app/services/overlay.service';
import { periodOf, today } from '@app/services/period';
import { RangeCalendarOptions, limitsOf, rangeCalendarOptions } from './calendar-options';
import { Day, DayRange, toDate, toDay } from './days';

export interface PickedDay {
  string: Day;
  dateObj: Date;
}

export interface PickedRange {
  from: PickedDay;
  to: PickedDay;
}

const picked = (day: Day): PickedDay => ({ string: day, dateObj: toDate(day) });

@Component({ selector: 'app-range-calendar', templateUrl: 'range-calendar.component.html', standalone: false })
export class RangeCalendarComponent implements OnInit {
  @Input() options: RangeCalendarOptions = rangeCalendarOptions;
  range: DayRange = {};
  private readonly overlays = inject(OverlayService);

  /** The initial selection has a start and an end, so that the next tap starts a new range. */
  ngOnInit(): void {
    const { from = new Date(), to } = this.options.defaultDateRange;
    const { first, last } = limitsOf(this.options);
    const shown = { from: toDay(from), to: toDay(to) ?? toDay(from) };
    if (shown.from && shown.to && shown.from >= first && shown.to <= last) this.range = shown;
  }

  close(): void {
    void this.overlays.close();
  }

  /** If the user selected only one day, it is both start and end. */
  done(): void {
    const { from, to = from } = this.range;
    void this.overlays.close(from && to ? { from: picked(from), to: picked(to) } : undefined);
  }
}

@Injectable({ providedIn: 'root' })
export class RangeCalendarService {
  private readonly overlays = inject(OverlayService);

  /** Opens the calendar. Resolves to undefined if the user cancels. */
  pickRange(options: Partial<RangeCalendarOptions> = {}): Promise<PickedRange | undefined> {
    return this.overlays.modal<PickedRange>(RangeCalendarComponent, { options: { ...rangeCalendarOptions, ...options } });
  }

  /** Lets the user select a period that ends today or earlier. */
  async pickPeriod({ createTime: from, endTime: to }: Partial<EventPeriod> = {}): Promise<EventPeriod | undefined> {
    const range = await this.pickRange({ defaultDateRange: from ? { from, to } : {}, to: today() });
    return range && periodOf(range.from.string, range.to.string);
  }
}
