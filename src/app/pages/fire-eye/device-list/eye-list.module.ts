import { NgModule } from '@angular/core';
import { DeviceToolsModule } from '@app/components/devices/device-tools.module';
import { screenPage } from '@app/screen';
import { EyeCardModule } from '../eye-card/eye-card.component';
import { EyeDeviceListPage } from './eye-list.page';

@NgModule({ declarations: [EyeDeviceListPage], imports: [DeviceToolsModule, EyeCardModule, screenPage(EyeDeviceListPage)] })
export class EyeDeviceListPageModule {}
