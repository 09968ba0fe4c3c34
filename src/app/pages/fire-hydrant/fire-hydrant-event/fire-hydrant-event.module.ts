import { Component, NgModule } from '@angular/core';
import { AlarmEventListBase } from '@app/components/devices/alarm-events/alarm-event-list-page';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { HydrantEvents } from '@app/components/devices/alarm-events/hydrant-events';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-fire-hydrant-event',
  templateUrl: '../../../components/devices/alarm-events/alarm-event-list-page.html',
  providers: [{ provide: AlarmEvents, useExisting: HydrantEvents }],
  standalone: false,
})
export class FireHydrantEventPage extends AlarmEventListBase {}

@NgModule({ declarations: [FireHydrantEventPage], imports: [AlarmEventsModule, screenPage(FireHydrantEventPage)] })
export class FireHydrantEventPageModule {}
