import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FreeStorageModule } from '@app/components/ui/free-storage/free-storage.component';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { TaskRowModule } from '@app/components/inspection/task-row/task-row.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { OfflineTaskListPage } from './task-list.page';

@NgModule({
  declarations: [OfflineTaskListPage],
  imports: [ComponentsModule, FreeStorageModule, PopoversModule, TaskRowModule, UiModule, screenPage(OfflineTaskListPage)],
})
export class TaskListPageModule {}
