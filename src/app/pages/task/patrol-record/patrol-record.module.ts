/*
 * Declares the screen that shows a finished patrol record and imports the shared record view that
 * PatrolRecordPage builds on.
 */
import { NgModule } from '@angular/core';
import { CheckRecordModule } from '@app/components/inspection/check-record/check-record.module';
import { screenPage } from '@app/screen';
import { PatrolRecordPage } from './patrol-record.page';

@NgModule({ declarations: [PatrolRecordPage], imports: [CheckRecordModule, screenPage(PatrolRecordPage)] })
export class PatrolRecordPageModule {}
