import { Component, Input, OnChanges } from '@angular/core';
import { AlarmEvent } from '@app/services/alarm-event';
import { AlarmEvents, EventLine } from './alarm-events';

/** One event of a list. */
@Component({
  selector: 'app-event-row',
  templateUrl: 'event-row.component.html',
  styleUrl: 'event-row.component.scss',
  standalone: false,
})
export class EventRowComponent implements OnChanges {
  @Input({ required: true }) event!: AlarmEvent;
  @Input({ required: true }) kind!: AlarmEvents;
  lines: EventLine[] = [];

  ngOnChanges(): void {
    this.lines = this.kind.tell(this.event);
  }
}
