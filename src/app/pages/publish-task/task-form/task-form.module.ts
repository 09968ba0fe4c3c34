import { NgModule } from '@angular/core';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { LongListModule } from '@app/components/lists/long-list.component';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { OptionsModule } from '@app/components/ui/options/options.component';
import { PeoplePickerModule } from '@app/components/ui/people-picker/people-picker.module';
import { UiModule } from '@app/components/ui/ui.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { TaskSelectDeviceModule } from '../check-point-picker/task-select-device.module';
import { TaskDevicesComponent } from './task-devices.component';

const parts = [
  BackButtonModule,
  ComponentsModule,
  DateFieldModule,
  IonSelect,
  IonSelectOption,
  LimitedTextModule,
  OptionsModule,
  UiModule,
];

/** What the form of a published task is made of, with the modals that it opens. */
@NgModule({
  declarations: [TaskDevicesComponent],
  imports: [...parts, DatePickerModule, LongListModule, PeoplePickerModule, TaskSelectDeviceModule],
  exports: [...parts, TaskDevicesComponent],
})
export class TaskFormModule {}
