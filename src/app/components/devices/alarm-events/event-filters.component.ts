import { Component, Input } from '@angular/core';
import type { AlarmEventListBase } from './alarm-event-list-page';

/** Filters of a list of events or devices, for its `app-filter-menu`. */
@Component({
  selector: 'app-event-filters',
  templateUrl: 'event-filters.component.html',
  standalone: false,
})
export class EventFiltersComponent {
  @Input({ required: true }) page!: Pick<AlarmEventListBase, 'filter' | 'filterChanged' | 'isOneEvent' | 'offered' | 'setStatus'>;
}
