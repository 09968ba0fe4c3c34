/*
 * Declares the page for new tasks, and imports `TaskFormModule` because the page uses the shared
 * form template.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { TaskFormModule } from '../task-form/task-form.module';
import { AddTaskPage } from './add-task.page';

@NgModule({ declarations: [AddTaskPage], imports: [TaskFormModule, screenPage(AddTaskPage)] })
export class AddTaskPageModule {}
