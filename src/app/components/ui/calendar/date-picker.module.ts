/*
 * Declares the calendar together with the two dialogs. Nothing is exported, so other modules can't
 * use their tags; `RangeCalendarService` opens its dialog by class instead.
 */
import { NgModule } from '@angular/core';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { UiModule } from '@app/components/ui/ui.module';
import { CalendarComponent } from './calendar.component';
import { DatePickerComponent } from './date-picker.component';
import { RangeCalendarComponent } from './range-calendar.component';

@NgModule({
  declarations: [CalendarComponent, DatePickerComponent, RangeCalendarComponent],
  imports: [ModalHeaderModule, UiModule],
})
export class DatePickerModule {}
