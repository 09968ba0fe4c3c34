/*
 * Bundles the edit page with the shared task form and its own screen set-up.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { TaskFormModule } from '../task-form/task-form.module';
import { EditTaskPage } from './edit-task.page';

@NgModule({ declarations: [EditTaskPage], imports: [TaskFormModule, screenPage(EditTaskPage)] })
export class EditTaskPageModule {}
