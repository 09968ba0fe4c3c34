import { NgModule } from '@angular/core';
import { DeviceToolsModule } from '@app/components/devices/device-tools.module';
import { screenPage } from '@app/screen';
import { EyeCardModule } from '../eye-card/eye-card.component';
import { FireeyeDeviceRelievePage } from './fireeye-device-relieve.page';

@NgModule({
  declarations: [FireeyeDeviceRelievePage],
  imports: [DeviceToolsModule, EyeCardModule, screenPage(FireeyeDeviceRelievePage)],
})
export class FireeyeDeviceRelievePageModule {}
