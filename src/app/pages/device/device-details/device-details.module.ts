/*
 * Bundles the registry screen with its filter modal and its row component. `addIcons` runs when
 * the module is first loaded, so both icons are registered by name before the screen is created.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronDown, close } from 'ionicons/icons';
import { RegistryModule } from '@app/components/devices/registry/registry.module';
import { DeviceToolsModule } from '@app/components/devices/device-tools.module';
import { screenPage } from '@app/screen';
import { DeviceDetailsPage } from './device-details.page';
import { DeviceFilterPage } from './device-filter.page';
import { RegistryRowComponent } from './registry-row.component';

addIcons({ chevronDown, close });

@NgModule({
  declarations: [DeviceDetailsPage, DeviceFilterPage, RegistryRowComponent],
  imports: [DeviceToolsModule, RegistryModule, screenPage(DeviceDetailsPage)],
})
export class DeviceDetailsPageModule {}
