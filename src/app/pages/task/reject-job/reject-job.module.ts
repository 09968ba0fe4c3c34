import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { PersonTreeModule } from '@app/components/ui/person-tree/task-select-department.component';
import { UiModule } from '@app/components/ui/ui.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { RejectJobPage } from './reject-job.page';

addIcons({ chevronForward });

@NgModule({
  declarations: [RejectJobPage],
  imports: [BackButtonModule, DateFieldModule, LimitedTextModule, PersonTreeModule, UiModule, screenPage(RejectJobPage)],
})
export class RejectJobPageModule {}
