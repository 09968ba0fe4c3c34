import { Component, Input, OnChanges } from '@angular/core';
import { AlarmEvent } from '@app/services/alarm-event';
import { AlarmEvents, EventLine } from './alarm-events';

/** Lets a line break between two times, never within one. */
const keepTimesWhole = (text: string) => text.replace(/ (?=-|\d\d:)/g, '\u00a0').replace(/(\d--)(?=\d)/g, '$1\u200b');

/** And before a number that names something, never within it. */
const keepNumbersWhole = (text: string) => text.replace(/:(?=\w)/g, ':\u200b');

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
    const [time, ...others] = this.kind.tell(this.event);
    this.lines = [
      { ...time, text: keepTimesWhole(time.text || '-') },
      ...others.map((line) => ({ ...line, text: keepNumbersWhole(line.text) })),
    ];
  }
}
