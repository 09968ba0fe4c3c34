import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { PeoplePickerModule } from '@app/components/ui/people-picker/people-picker.module';
import { UiModule } from '@app/components/ui/ui.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { RejectJobPage } from './reject-job.page';

addIcons({ chevronForward });

@NgModule({
  declarations: [RejectJobPage],
  imports: [BackButtonModule, DateFieldModule, LimitedTextModule, PeoplePickerModule, UiModule, screenPage(RejectJobPage)],
})
export class RejectJobPageModule {}
