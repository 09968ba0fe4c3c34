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
  /** Missing where it is not known, as is the share. */
  count?: number;
  share?: string;
  parts: RingPart[];
  colors: string[];
}

/** The tasks of a month: how many there are, how many are done and how many are not. */
@Component({
  selector: 'app-progress-circle',
  templateUrl: 'progress-circle.component.html',
  styleUrl: 'progress-circle.component.scss',
  standalone: false,
})
export class ProgressCircleComponent {
  rings: Ring[] = [];

  @Input() set tableItems(counts: TaskCounts | undefined) {
    this.rings = ringsOf(counts ?? {});
  }
}

function ringsOf({ taskNum, completedNum, faultCount }: TaskCounts): Ring[] {
  const total = numberOf(taskNum) ?? 0;
  const ring = (caption: string, told: number | null | undefined, color: string, hasShare = true): Ring => {
    const count = numberOf(told);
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
