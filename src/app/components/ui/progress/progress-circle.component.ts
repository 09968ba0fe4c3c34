import { Component, Input } from '@angular/core';
import { RingPart } from './ring.component';

export interface TaskCounts {
  taskNum?: number;
  completedNum?: number;
  faultCount?: number;
}

interface Ring {
  caption: string;
  count: number;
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
  rings = ringsOf({});

  @Input() set tableItems(counts: TaskCounts | undefined) {
    this.rings = ringsOf(counts ?? {});
  }
}

export function ringsOf({ taskNum: total = 0, completedNum = 0, faultCount = 0 }: TaskCounts): Ring[] {
  const ring = (caption: string, count: number, color: string): Ring => ({
    caption,
    count,
    parts: [{ value: count }, { value: Math.max(total - count, 0) }],
    colors: [color, '#e0e0e0'],
  });
  const share = (count: number) => `${total ? Math.floor((count / total) * 100) : 0}%`;
  return [
    { ...ring('已完成', completedNum, '#29ab91'), share: share(completedNum) },
    ring('总任务数', total, '#00a5e6'),
    { ...ring('未完成', faultCount, '#fe5741'), share: share(faultCount) },
  ];
}
