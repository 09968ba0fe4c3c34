import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { ComponentsModule } from '../../../components/components.module';
import { TaskRowModule } from '../../../components/task-row/task-row.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { OfflineDeleteTaskPage } from './delete-task.page';

@NgModule({
  declarations: [OfflineDeleteTaskPage],
  imports: [BackButtonModule, ComponentsModule, TaskRowModule, UiModule, screenPage(OfflineDeleteTaskPage)],
})
export class DeleteTaskPageModule {}
