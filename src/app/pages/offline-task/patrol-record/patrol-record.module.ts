import { NgModule } from '@angular/core';
import { CheckRecordModule } from '../../../components/check-record/check-record.module';
import { screenPage } from '../../../screen';
import { OfflinePatrolRecordPage } from './patrol-record.page';

@NgModule({ declarations: [OfflinePatrolRecordPage], imports: [CheckRecordModule, screenPage(OfflinePatrolRecordPage)] })
export class OfflinePatrolRecordPageModule {}
