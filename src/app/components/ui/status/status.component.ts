/*
 * Maps the status number of a check point to a CSS class and icon.
 */
import { Component, Input } from '@angular/core';

/**
 * The position is the status: 0, 1, 2. Reordering changes the meaning.
 */
const badges = [
  { className: 'offline', icon: 'assets/svg/question-mark.svg' },
  { className: 'fault', icon: 'assets/svg/fault-mark.svg' },
  { className: 'normal', icon: 'assets/svg/normal-mark.svg' },
];

/** Icon for the inspection result of a check point. */
@Component({ selector: 'app-status', templateUrl: 'status.component.html', styleUrl: 'status.component.scss', standalone: false })
export class StatusComponent {
  @Input() status?: number;

  get badge() {
    // A missing status becomes -1, which has no badge.
    return badges[this.status ?? -1];
  }
}
