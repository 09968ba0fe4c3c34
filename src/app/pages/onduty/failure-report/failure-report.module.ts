import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { PictureModule } from '@app/components/ui/picture/picture.directive';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { StarsModule } from '../stars.component';
import { DutyDetailsModalComponent } from './duty-details-modal.component';
import { FailureReportPage } from './failure-report.page';

@NgModule({
  declarations: [DutyDetailsModalComponent, FailureReportPage],
  imports: [
    DateFieldModule,
    ListsModule,
    ModalHeaderModule,
    PictureModule,
    PopoversModule,
    StarsModule,
    screenPage(FailureReportPage),
  ],
})
export class FailureReportPageModule {}
