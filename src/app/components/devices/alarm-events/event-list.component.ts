import { Component, ElementRef, Input, ViewChild, inject } from '@angular/core';
import type { AlarmEventListBase } from './alarm-event-list-page';

/** Rows of an event list. Several events can be selected to handle them together. */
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
