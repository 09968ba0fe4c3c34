import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { closeCircle } from 'ionicons/icons';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { DeviceCardComponent } from './device-card/device-card.component';
import { DeviceToolsModule } from './device-tools.module';
import { SensorStateComponent } from './sensor-state/sensor-state.component';

addIcons({ closeCircle });

/** What the screens of all monitored devices show, in lists and one by one. */
@NgModule({
  declarations: [DeviceCardComponent, SensorStateComponent],
  imports: [ComponentsModule, UiModule],
  exports: [DeviceCardComponent, DeviceToolsModule, SensorStateComponent],
})
export class DevicesModule {}
