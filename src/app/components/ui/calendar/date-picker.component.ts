/*
 * Collects the range that the user taps in the calendar and hands it to the overlay service on
 * closing. Days arrive as text and are kept as dates at local midnight.
 */
import { Component, inject } from '@angular/core';
import { OverlayService } from '@app/services/overlay.service';
import { RangeCalendarOptions, rangeCalendarOptions } from './calendar-options';
import { DayRange, toDate } from './days';

export interface DateRange {
  from: Date;
  to: Date;
}

@Component({ selector: 'app-date-picker', templateUrl: 'date-picker.component.html', standalone: false })
export class DatePickerComponent {
  readonly options: RangeCalendarOptions = {
    ...rangeCalendarOptions,
    monthPickerFormat: ['一月', '二月', '三月', '四月', '五月', '六月', '七月', '八月', '九月', '十月', '十一月', '十二月'],
    monthFormat: 'MMM YYYY',
    from: new Date(2019, 0, 1),
    to: new Date(),
  };
  dateRange?: DateRange;
  private readonly overlays = inject(OverlayService);

  /**
   * While a new range has only its start, `dateRange` keeps the previous complete one.
   */
  change({ from, to }: DayRange): void {
    if (from && to) this.dateRange = { from: toDate(from), to: toDate(to) };
  }

  close(range?: DateRange): void {
    void this.overlays.close(range);
  }
}
