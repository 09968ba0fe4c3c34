import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { ComponentsModule } from '../../../components/components.module';
import { PipesModule } from '../../../components/pipes/pipes.module';
import { PopoversModule } from '../../../components/popovers/popovers.module';
import { TaskRowModule } from '../../../components/task-row/task-row.component';
import { UiModule } from '../../../components/ui.module';
import { DateFieldModule } from '../../../components/wheel/date-field.component';
import { screenPage } from '../../../screen';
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
