import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { ComponentsModule } from '../../../components/components.module';
import { FreeStorageModule } from '../../../components/free-storage/free-storage.component';
import { PopoversModule } from '../../../components/popovers/popovers.module';
import { TaskRowModule } from '../../../components/task-row/task-row.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { OfflineTaskListPage } from './task-list.page';

@NgModule({
  declarations: [OfflineTaskListPage],
  imports: [
    BackButtonModule,
    ComponentsModule,
    FreeStorageModule,
    PopoversModule,
    TaskRowModule,
    UiModule,
    screenPage(OfflineTaskListPage),
  ],
})
export class TaskListPageModule {}
