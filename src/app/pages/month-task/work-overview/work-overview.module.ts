/*
 * Bundles the list of a month's work orders with the shared task row, list parts and pipes, and
 * connects the page through `screenPage`.
 */
import { NgModule } from '@angular/core';
import { TaskRowModule } from '@app/components/inspection/task-row/task-row.component';
import { ListsModule } from '@app/components/lists/lists.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { screenPage } from '@app/screen';
import { WorkOverviewPage } from './work-overview.page';

@NgModule({
  declarations: [WorkOverviewPage],
  imports: [ListsModule, PipesModule, TaskRowModule, screenPage(WorkOverviewPage)],
})
export class WorkOverviewPageModule {}
