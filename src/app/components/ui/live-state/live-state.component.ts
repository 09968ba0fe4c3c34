import { Component, Input } from '@angular/core';

/** Shows a warning below the content of a live screen while its data may be outdated. */
@Component({
  selector: 'app-live-state',
  template: `
    @if (isBehind) {
      <p>{{ why || '实时更新中断' }}，显示的可能不是最新</p>
    }
  `,
  styleUrl: 'live-state.component.scss',
  host: { role: 'status' },
  standalone: false,
})
export class LiveStateComponent {
  @Input({ required: true }) isBehind = false;
  /** Reason for the interruption; a general text by default. */
  @Input() why = '';
}
