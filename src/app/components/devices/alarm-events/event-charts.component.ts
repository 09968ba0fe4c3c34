import { Component, Input } from '@angular/core';
import type { AlarmEventListBase } from './alarm-event-list-page';

/**
 * The period of a list of events, and two charts of it, of which the segment shows one: what the events told, and what they
 * turned out to be.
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
