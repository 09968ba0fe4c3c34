import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { TaskRowModule } from '@app/components/inspection/task-row/task-row.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { OfflineDeleteTaskPage } from './delete-task.page';

@NgModule({
  declarations: [OfflineDeleteTaskPage],
  imports: [BackButtonModule, ComponentsModule, TaskRowModule, UiModule, screenPage(OfflineDeleteTaskPage)],
})
export class DeleteTaskPageModule {}
