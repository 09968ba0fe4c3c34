import { Component, ElementRef, Input, ViewChild } from '@angular/core';
import { AlarmEvent } from '@app/services/alarm-event';
import type { AlarmEventListBase } from './alarm-event-list-page';

/** The charts and the rows of a screen with events, for its content area. */
@Component({
  selector: 'app-event-list',
  templateUrl: 'event-list.component.html',
  styleUrl: 'event-list.component.scss',
  standalone: false,
})
export class EventListComponent {
  @Input({ required: true }) page!: AlarmEventListBase<AlarmEvent>;
  @ViewChild('rows', { static: true }) readonly rows!: ElementRef<HTMLElement>;
}
