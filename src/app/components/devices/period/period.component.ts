import { Component, EventEmitter, Input, NgModule, Output, inject } from '@angular/core';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { EventPeriod } from '@app/services/alarm-event';
import { formatDate } from '@app/services/utilities';

/** From the first day of this month until today. */
export function monthToDate(today = new Date()): EventPeriod {
  return { createTime: formatDate(today, 'YYYY-MM-01'), endTime: formatDate(today) };
}

/** A range of days, chosen in a calendar or each end by itself. The ends don't limit each other. */
@Component({ selector: 'app-period', templateUrl: 'period.component.html', styleUrl: 'period.component.scss', standalone: false })
export class PeriodComponent {
  @Input({ required: true }) period!: EventPeriod;
  @Output() readonly periodChange = new EventEmitter<EventPeriod>();
  /** One end was changed by itself. */
  @Output() readonly endChange = new EventEmitter<EventPeriod>();
  readonly currentDate = formatDate(new Date());
  private readonly calendar = inject(RangeCalendarService);

  async openCalendar(): Promise<void> {
    const defaultDateRange = { from: this.period.createTime, to: this.period.endTime };
    const range = await this.calendar.pickRange({ defaultDateRange, to: formatDate(new Date()) });
    if (range) this.periodChange.emit({ createTime: range.from.string, endTime: range.to.string });
  }

  refreshChart(end: Partial<EventPeriod>): void {
    this.endChange.emit({ ...this.period, ...end });
  }
}

@NgModule({ declarations: [PeriodComponent], imports: [DateFieldModule, DatePickerModule], exports: [PeriodComponent] })
export class PeriodModule {}
