import { NgModule } from '@angular/core';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { screenPage } from '@app/screen';
import { EyeCardModule } from '../eye-card/eye-card.component';
import { FireeyeDeviceDetailPage } from './fireeye-device-detail.page';

@NgModule({
  declarations: [FireeyeDeviceDetailPage],
  imports: [AlarmEventsModule, EyeCardModule, screenPage(FireeyeDeviceDetailPage)],
})
export class FireeyeDeviceDetailPageModule {}
