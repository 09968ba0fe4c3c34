import { NgModule } from '@angular/core';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { ListsModule } from '@app/components/lists/lists.module';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { UiModule } from '@app/components/ui/ui.module';
import { DeviceFilterComponent } from './device-filter/device-filter.component';
import { SearchKindComponent } from './search-kind/search-kind.component';

/** What lists of monitored devices and of their events are searched and filtered with, and all that lists need besides. */
@NgModule({
  declarations: [DeviceFilterComponent, SearchKindComponent],
  imports: [IonSelect, IonSelectOption, PopoversModule, UiModule],
  exports: [DeviceFilterComponent, ListsModule, SearchKindComponent],
})
export class DeviceToolsModule {}
