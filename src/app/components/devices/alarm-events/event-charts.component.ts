import { Component, Input } from '@angular/core';
import type { AlarmEventListBase } from './alarm-event-list-page';

/**
 * Date range above an event list, and a chart for it: either the number of events by type, or the causes of the handled ones.
 */
@Component({
  selector: 'app-event-charts',
  templateUrl: 'event-charts.component.html',
  styleUrl: 'event-charts.component.scss',
  standalone: false,
})
export class EventChartsComponent {
  @Input({ required: true }) page!: AlarmEventListBase;
  chartType: 'event' | 'reason' = 'event';
}
