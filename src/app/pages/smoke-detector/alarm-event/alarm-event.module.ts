/*
 * Sets up the shared alarm event list for smoke events. The inherited code stays the same, because
 * AlarmEvents resolves to SmokeEvents within this page.
 */
import { Component, NgModule } from '@angular/core';
import { AlarmEventListBase } from '@app/components/devices/alarm-events/alarm-event-list-page';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { SmokeEvents } from '@app/components/devices/alarm-events/smoke-events';
import { screenPage } from '@app/screen';

/**
 * useExisting adds a second token for the same SmokeEvents instance, so its state is not
 * duplicated.
 */
@Component({
  selector: 'app-smoke-event',
  templateUrl: '../../../components/devices/alarm-events/alarm-event-list-page.html',
  providers: [{ provide: AlarmEvents, useExisting: SmokeEvents }],
  standalone: false,
})
export class SmokeEventPage extends AlarmEventListBase {}

@NgModule({ declarations: [SmokeEventPage], imports: [AlarmEventsModule, screenPage(SmokeEventPage)] })
export class AlarmEventPageModule {}
