import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { TaskRowModule } from '@app/components/inspection/task-row/task-row.component';
import { UiModule } from '@app/components/ui/ui.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { TaskListPage } from './task-list.page';

@NgModule({
  declarations: [TaskListPage],
  imports: [
    BackButtonModule,
    ComponentsModule,
    DateFieldModule,
    PipesModule,
    PopoversModule,
    TaskRowModule,
    UiModule,
    screenPage(TaskListPage),
  ],
})
export class TaskListPageModule {}
