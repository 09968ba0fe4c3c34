/*
 * Provides the list of alarm events for immersion sensors. The shared base class and template do
 * the work, and the provider decides whose events they get.
 */
import { Component, NgModule } from '@angular/core';
import { AlarmEventListBase } from '@app/components/devices/alarm-events/alarm-event-list-page';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { ImmersionEvents } from '@app/components/devices/alarm-events/water-events';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-immersion-event',
  templateUrl: '../../../components/devices/alarm-events/alarm-event-list-page.html',
  providers: [{ provide: AlarmEvents, useExisting: ImmersionEvents }],
  standalone: false,
})
export class ImmersionEventPage extends AlarmEventListBase {}

/**
 * The gauges have a module class of the same name, so only the import path tells the two apart.
 */
@NgModule({ declarations: [ImmersionEventPage], imports: [AlarmEventsModule, screenPage(ImmersionEventPage)] })
export class AlarmEventPageModule {}
