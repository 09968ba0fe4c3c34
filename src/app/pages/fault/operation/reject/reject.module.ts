/*
 * Declares the form for rejecting repairs. Beyond the shared `OrderStepModule`, it needs the
 * people picker and the calendar to assign the work again.
 */
import { NgModule } from '@angular/core';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { PeoplePickerModule } from '@app/components/ui/people-picker/people-picker.module';
import { screenPage } from '@app/screen';
import { OrderStepModule } from '../../order-step.module';
import { RejectPage } from './reject.page';

@NgModule({
  declarations: [RejectPage],
  imports: [DatePickerModule, OrderStepModule, PeoplePickerModule, screenPage(RejectPage)],
})
export class RejectPageModule {}
