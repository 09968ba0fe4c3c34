import { NgModule } from '@angular/core';
import { CheckRecordModule } from '../../../components/check-record/check-record.module';
import { screenPage } from '../../../screen';
import { PatrolRecordPage } from './patrol-record.page';

@NgModule({ declarations: [PatrolRecordPage], imports: [CheckRecordModule, screenPage(PatrolRecordPage)] })
export class PatrolRecordPageModule {}
