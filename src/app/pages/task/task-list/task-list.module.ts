/*
 * Declares the list of work orders and imports the list, date, popover and row parts it uses.
 * RecordQueue is not provided here but by the page component, so each page instance has its own
 * queue.
 */
import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { TaskRowModule } from '@app/components/inspection/task-row/task-row.component';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { TaskListPage } from './task-list.page';

@NgModule({
  declarations: [TaskListPage],
  imports: [ListsModule, DateFieldModule, PipesModule, PopoversModule, TaskRowModule, screenPage(TaskListPage)],
})
export class TaskListPageModule {}
