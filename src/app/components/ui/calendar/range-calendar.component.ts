import { Component, Injectable, Input, OnInit, inject } from '@angular/core';
import { OverlayService } from '@app/services/overlay.service';
import { RangeCalendarOptions, rangeCalendarOptions } from './calendar-options';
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

  ngOnInit(): void {
    const { from, to } = this.options.defaultDateRange;
    this.range = { from: toDay(from), to: toDay(to) };
  }

  close(): void {
    void this.overlays.close();
  }

  /** A single day is a range too. */
  done(): void {
    const { from, to = from } = this.range;
    void this.overlays.close(from && to ? { from: picked(from), to: picked(to) } : undefined);
  }
}

@Injectable({ providedIn: 'root' })
export class RangeCalendarService {
  private readonly overlays = inject(OverlayService);

  /** Lets the user pick a first and a last day; answers with nothing when he cancels. */
  pickRange(options: Partial<RangeCalendarOptions> = {}): Promise<PickedRange | undefined> {
    return this.overlays.modal<PickedRange>(RangeCalendarComponent, { options: { ...rangeCalendarOptions, ...options } });
  }
}
