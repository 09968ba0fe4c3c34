/*
 * Provides the list of alarm events for water gauges. It differs from the list for immersion
 * sensors in its selector and in the source behind `AlarmEvents`.
 */
import { Component, NgModule } from '@angular/core';
import { AlarmEventListBase } from '@app/components/devices/alarm-events/alarm-event-list-page';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { GaugeEvents } from '@app/components/devices/alarm-events/water-events';
import { screenPage } from '@app/screen';

/**
 * `useExisting` makes the token an alias, so the page shares `GaugeEvents` with its other users.
 */
@Component({
  selector: 'app-alarm-event',
  templateUrl: '../../../components/devices/alarm-events/alarm-event-list-page.html',
  providers: [{ provide: AlarmEvents, useExisting: GaugeEvents }],
  standalone: false,
})
export class WaterEventPage extends AlarmEventListBase {}

@NgModule({ declarations: [WaterEventPage], imports: [AlarmEventsModule, screenPage(WaterEventPage)] })
export class AlarmEventPageModule {}
