import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { CccfDevicesPage } from './cccf-devices.page';

addIcons({ chevronForward });

@NgModule({ declarations: [CccfDevicesPage], imports: [BackButtonModule, UiModule, screenPage(CccfDevicesPage)] })
export class CccfDevicesPageModule {}
