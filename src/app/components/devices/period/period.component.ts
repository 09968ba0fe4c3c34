import { Component, EventEmitter, Input, NgModule, Output, inject } from '@angular/core';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { EventPeriod } from '@app/services/alarm-event';
import { periodOf, today } from '@app/services/period';

/** Two date fields and a calendar for selecting a period. The fields don't check that the start is before the end. */
@Component({ selector: 'app-period', templateUrl: 'period.component.html', styleUrl: 'period.component.scss', standalone: false })
export class PeriodComponent {
  @Input({ required: true }) period!: EventPeriod;
  @Output() readonly periodChange = new EventEmitter<EventPeriod>();
  /** Emits when the user changes one of the two dates. `periodChange` emits when the user selects a period in the calendar. */
  @Output() readonly endChange = new EventEmitter<EventPeriod>();
  protected readonly today = today;
  private readonly calendar = inject(RangeCalendarService);

  async openCalendar(): Promise<void> {
    const period = await this.calendar.pickPeriod(this.period);
    if (period) this.periodChange.emit(period);
  }

  refreshChart({ createTime = this.period.createTime, endTime = this.period.endTime }: Partial<EventPeriod>): void {
    this.endChange.emit(periodOf(createTime, endTime));
  }
}

@NgModule({ declarations: [PeriodComponent], imports: [DateFieldModule, DatePickerModule], exports: [PeriodComponent] })
export class PeriodModule {}
