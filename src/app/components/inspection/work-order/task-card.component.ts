import { Component, EventEmitter, Input, Output } from '@angular/core';
import { CheckResult, Task } from '@app/services/task';

/** A work order at the head of its check points: how many have which result, and what else there is to know of it. */
@Component({
  selector: 'app-task-card',
  templateUrl: 'task-card.component.html',
  styleUrl: 'task-card.component.scss',
  standalone: false,
})
export class TaskCardComponent {
  @Input({ required: true }) task!: Partial<Task>;
  /** The share of its check points that have a result, where it is shown. */
  @Input() rate?: string;
  /** The result that the list is filtered by. */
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
