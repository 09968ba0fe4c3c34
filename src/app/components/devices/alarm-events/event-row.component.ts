import { Component, Input, OnChanges } from '@angular/core';
import { AlarmEvent } from '@app/services/alarm-event';
import { AlarmEvents, EventLine } from './alarm-events';

/** Allows line breaks between the start and end time, but not within them. */
const keepTimesWhole = (text: string) => text.replace(/ (?=-|\d\d:)/g, '\u00a0').replace(/(\d--)(?=\d)/g, '$1\u200b');

/** Allows line breaks before an id, but not within it. */
const keepNumbersWhole = (text: string) => text.replace(/:(?=\w)/g, ':\u200b');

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
    const [time, ...others] = this.kind.describe(this.event);
    this.lines = [
      { ...time, text: keepTimesWhole(time.text || '-') },
      ...others.map((line) => ({ ...line, text: keepNumbersWhole(line.text) })),
    ];
  }
}
