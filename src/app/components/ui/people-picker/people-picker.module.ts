import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { TickTreeModule } from '@app/components/ui/tick-tree/tick-tree.component';
import { UiModule } from '@app/components/ui/ui.module';
import { OrgUserPickerComponent } from './org-user-picker.component';
import { TaskSelectDepartmentComponent } from './task-select-department.component';
import { TaskSelectUserComponent } from './task-select-user.component';

/** Modals for selecting people. Screens that open them must import this module. */
@NgModule({
  declarations: [OrgUserPickerComponent, TaskSelectDepartmentComponent, TaskSelectUserComponent],
  imports: [ComponentsModule, ModalHeaderModule, TickTreeModule, UiModule],
})
export class PeoplePickerModule {}
