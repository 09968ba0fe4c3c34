/*
 * Bundles the list of labelled products with the shared UI module and registers the icon it uses.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { CccfDevicesPage } from './cccf-devices.page';

addIcons({ chevronForward });

@NgModule({ declarations: [CccfDevicesPage], imports: [UiModule, screenPage(CccfDevicesPage)] })
export class CccfDevicesPageModule {}
