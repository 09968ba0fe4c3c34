/*
 * Turns the shared alarm event list into a component with its own selector; the logic stays in the
 * base class and its template.
 */
import { Component } from '@angular/core';
import { AlarmEventListBase } from '@app/components/devices/alarm-events/alarm-event-list-page';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';

@Component({
  selector: 'app-monitored-events',
  templateUrl: '../../components/devices/alarm-events/alarm-event-list-page.html',
  imports: [AlarmEventsModule],
})
export class MonitoredEventsPage extends AlarmEventListBase {}
