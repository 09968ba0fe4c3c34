/*
 * Declares the rejection form and imports what it is built from: form fields, the people picker
 * for choosing new executors and the general UI parts.
 */
import { NgModule } from '@angular/core';
import { FormModule } from '@app/components/ui/form/form.module';
import { PeoplePickerModule } from '@app/components/ui/people-picker/people-picker.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { RejectJobPage } from './reject-job.page';

@NgModule({
  declarations: [RejectJobPage],
  imports: [FormModule, PeoplePickerModule, UiModule, screenPage(RejectJobPage)],
})
export class RejectJobPageModule {}
