import { NgModule } from '@angular/core';
import { CheckRecordModule } from '@app/components/inspection/check-record/check-record.module';
import { screenPage } from '@app/screen';
import { OfflinePatrolRecordPage } from './patrol-record.page';

@NgModule({ declarations: [OfflinePatrolRecordPage], imports: [CheckRecordModule, screenPage(OfflinePatrolRecordPage)] })
export class OfflinePatrolRecordPageModule {}
