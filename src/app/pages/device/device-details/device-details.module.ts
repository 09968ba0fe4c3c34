import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { caretDownOutline, chevronDown, close } from 'ionicons/icons';
import { RegistryModule } from '@app/components/devices/registry/registry.module';
import { ListsModule } from '@app/components/lists/lists.module';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { screenPage } from '@app/screen';
import { DeviceDetailsPage } from './device-details.page';
import { DeviceFilterPage } from './device-filter.page';
import { RegistryRowComponent } from './registry-row.component';

addIcons({ caretDownOutline, chevronDown, close });

@NgModule({
  declarations: [DeviceDetailsPage, DeviceFilterPage, RegistryRowComponent],
  imports: [ListsModule, PopoversModule, RegistryModule, screenPage(DeviceDetailsPage)],
})
export class DeviceDetailsPageModule {}
