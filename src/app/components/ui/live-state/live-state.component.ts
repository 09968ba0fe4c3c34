import { Component, Input } from '@angular/core';

/** Stands below the content of a screen that listens, and says while that is in vain. What the user reads does not move for it. */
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
  /** What came in place of the newest. */
  @Input() why = '';
}
