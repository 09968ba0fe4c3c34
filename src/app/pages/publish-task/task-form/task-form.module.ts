/*
 * Supplies the form pages with their controls and the device list, and brings in the modules
 * behind the pickers. A page module needs to import only this one.
 */
import { NgModule } from '@angular/core';
import { LongListModule } from '@app/components/lists/long-list.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { PeoplePickerModule } from '@app/components/ui/people-picker/people-picker.module';
import { UiModule } from '@app/components/ui/ui.module';
import { TaskSelectDeviceModule } from '../check-point-picker/task-select-device.module';
import { TaskDevicesComponent } from './task-devices.component';

/**
 * Exported again because the templates of the pages use them as well. The modules added under
 * imports alone stay internal to this module.
 */
const parts = [ComponentsModule, FormModule, UiModule];

/** Shared by the forms to publish and to edit a task, with the modals that they open. */
@NgModule({
  declarations: [TaskDevicesComponent],
  imports: [...parts, DatePickerModule, LongListModule, PeoplePickerModule, TaskSelectDeviceModule],
  exports: [...parts, TaskDevicesComponent],
})
export class TaskFormModule {}
