import { Component, ElementRef, Input, ViewChild, inject } from '@angular/core';
import type { AlarmEventListBase } from './alarm-event-list-page';

/** The rows of a list of events, which can be chosen to be handled together. */
@Component({
  selector: 'app-event-list',
  templateUrl: 'event-list.component.html',
  styleUrl: 'event-list.component.scss',
  standalone: false,
})
export class EventListComponent {
  @Input({ required: true }) page!: AlarmEventListBase;
  @ViewChild('rows', { static: true }) readonly rows!: ElementRef<HTMLElement>;
  readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
}
