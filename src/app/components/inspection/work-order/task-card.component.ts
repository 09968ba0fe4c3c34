import { Component, EventEmitter, Input, Output } from '@angular/core';
import { CheckResult, Task } from '@app/services/task';

/** Card above the check points of a work order, with its details and the number of check points by result. */
@Component({
  selector: 'app-task-card',
  templateUrl: 'task-card.component.html',
  styleUrl: 'task-card.component.scss',
  standalone: false,
})
export class TaskCardComponent {
  @Input({ required: true }) task!: Partial<Task>;
  /** Percentage of inspected check points, if it should be shown. */
  @Input() rate?: string;
  @Input() selected?: number;
  @Output() readonly choose = new EventEmitter<CheckResult>();
  hideInfo = true;

  get counters() {
    const { noCheckedCount, faultCount, normalCount } = this.task;
    return [
      { name: '未检', count: noCheckedCount, value: CheckResult.Undetected, mark: 'var(--color-faint)' },
      { name: '故障', count: faultCount, value: CheckResult.Fault, mark: 'var(--color-fault)' },
      { name: '正常', count: normalCount, value: CheckResult.Normal, mark: 'var(--color-normal)' },
    ];
  }

  toggleInfo(): void {
    this.hideInfo = !this.hideInfo;
  }
}
