import { Component, Input } from '@angular/core';
import { ExceptionTypeCount } from '@app/services/alarm-event';

/**
 * Two charts above a list of events, of which the segment shows one: that of the events, which the host puts inside, and that
 * of what they turned out to be. The host's `app-period` stands beside the segment.
 */
@Component({
  selector: 'app-event-charts',
  templateUrl: 'event-charts.component.html',
  styleUrl: 'event-charts.component.scss',
  standalone: false,
})
export class EventChartsComponent {
  @Input() causes?: ExceptionTypeCount[][];
  chartType: 'event' | 'reason' = 'event';
}
