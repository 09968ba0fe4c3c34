/*
 * Puts the screen for deleting and uploading stored work orders into an Angular module, with the
 * list parts and the task row that it shows.
 */
import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { TaskRowModule } from '@app/components/inspection/task-row/task-row.component';
import { screenPage } from '@app/screen';
import { OfflineDeleteTaskPage } from './delete-task.page';

@NgModule({
  declarations: [OfflineDeleteTaskPage],
  imports: [ListsModule, TaskRowModule, screenPage(OfflineDeleteTaskPage)],
})
export class DeleteTaskPageModule {}
