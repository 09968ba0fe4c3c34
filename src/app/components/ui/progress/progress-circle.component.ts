/*
 * Converts the task counts of a month into data for three rings. Setting `tableItems` rebuilds all
 * rings at once through `ringsOf`, and the template draws them from `rings`.
 */
import { Component, Input } from '@angular/core';
import { numberOf } from '@app/services/utilities';
import { RingPart } from './ring.component';

export interface TaskCounts {
  taskNum?: number | null;
  completedNum?: number | null;
  faultCount?: number | null;
}

interface Ring {
  caption: string;
  /** Undefined if unknown, like `share`. */
  count?: number;
  share?: string;
  parts: RingPart[];
  colors: string[];
}

/** Three rings with the numbers of completed, total and unfinished tasks of a month. */
@Component({
  selector: 'app-progress-circle',
  templateUrl: 'progress-circle.component.html',
  styleUrl: 'progress-circle.component.scss',
  standalone: false,
})
export class ProgressCircleComponent {
  rings: Ring[] = [];

  /**
   * Runs only when a new object is bound, so counts changed in place are not noticed. Undefined
   * gives rings with unknown counts.
   */
  @Input() set tableItems(counts: TaskCounts | undefined) {
    this.rings = ringsOf(counts ?? {});
  }
}

function ringsOf({ taskNum, completedNum, faultCount }: TaskCounts): Ring[] {
  const total = numberOf(taskNum) ?? 0;
  // With 8 tasks and 3 completed, the share is 37% (37.5 rounded down) and the parts are 3 and 5.
  // A total of 0 gives 0% without dividing, and a count above the total leaves a rest of 0.
  const ring = (caption: string, value: number | null | undefined, color: string, hasShare = true): Ring => {
    const count = numberOf(value);
    return {
      caption,
      count,
      share: hasShare && count !== undefined ? `${total && Math.floor((count / total) * 100)}%` : undefined,
      parts: [{ value: count }, { value: Math.max(total - (count ?? 0), 0) }],
      colors: [color, '#e0e0e0'],
    };
  };
  return [
    ring('已完成', completedNum, '#29ab91'),
    ring('总任务数', taskNum, '#00a5e6', false),
    ring('未完成', faultCount, '#fe5741'),
  ];
}
