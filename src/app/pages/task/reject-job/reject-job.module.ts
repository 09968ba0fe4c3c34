import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { LimitedTextModule } from '../../../components/limited-text/limited-text.component';
import { PersonTreeModule } from '../../../components/person-tree/task-select-department.component';
import { UiModule } from '../../../components/ui.module';
import { DateFieldModule } from '../../../components/wheel/date-field.component';
import { screenPage } from '../../../screen';
import { RejectJobPage } from './reject-job.page';

addIcons({ chevronForward });

@NgModule({
  declarations: [RejectJobPage],
  imports: [BackButtonModule, DateFieldModule, LimitedTextModule, PersonTreeModule, UiModule, screenPage(RejectJobPage)],
})
export class RejectJobPageModule {}
