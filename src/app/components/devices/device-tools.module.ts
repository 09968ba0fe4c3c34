import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { LongListModule } from '@app/components/lists/long-list.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { UiModule } from '@app/components/ui/ui.module';
import { DeviceFilterComponent } from './device-filter/device-filter.component';
import { SelectPage } from './device-form/pick-one.component';

/** Search and filter components for lists of devices and events, with everything in `ListsModule`. */
@NgModule({
  declarations: [DeviceFilterComponent, SelectPage],
  imports: [ComponentsModule, LongListModule, ModalHeaderModule, UiModule],
  exports: [DeviceFilterComponent, ListsModule],
})
export class DeviceToolsModule {}
