import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { TickTreeModule } from '@app/components/ui/tick-tree/tick-tree.component';
import { UiModule } from '@app/components/ui/ui.module';
import { TaskSelectDeviceComponent } from './task-select-device.component';

/** Modal to select check points. Screens that open it must import this module. */
@NgModule({
  declarations: [TaskSelectDeviceComponent],
  imports: [ComponentsModule, ModalHeaderModule, TickTreeModule, UiModule],
})
export class TaskSelectDeviceModule {}
