/*
 * Declares the appointment page and imports the people picker and the parts shared by the work
 * order steps.
 */
import { NgModule } from '@angular/core';
import { PeoplePickerModule } from '@app/components/ui/people-picker/people-picker.module';
import { screenPage } from '@app/screen';
import { OrderStepModule } from '../order-step.module';
import { AppointPage } from './appoint.page';

@NgModule({ declarations: [AppointPage], imports: [OrderStepModule, PeoplePickerModule, screenPage(AppointPage)] })
export class AppointPageModule {}
