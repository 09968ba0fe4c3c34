import { Component, Input, NgModule } from '@angular/core';
import { Task, TaskStatus } from '@app/services/task';
import { numberOf } from '@app/services/utilities';
import { ComponentsModule } from '@app/components/ui/components.module';

/** Row of a work order list. */
@Component({
  selector: 'app-task-row',
  templateUrl: 'task-row.component.html',
  styleUrl: 'task-row.component.scss',
  standalone: false,
})
export class TaskRowComponent {
  @Input({ required: true }) task!: Task;
  /** Status or type of the work order, shown in the upper right corner. */
  @Input() label = '';
  readonly numberOf = numberOf;

  get tone(): 'open' | 'done' | '' {
    if (this.label === '已完成') return 'done';
    const isOpen = [TaskStatus.Executing, TaskStatus.CheckPending].includes(this.task.taskStatus);
    return isOpen || this.label === '未完成' ? 'open' : '';
  }
}

@NgModule({ declarations: [TaskRowComponent], imports: [ComponentsModule], exports: [TaskRowComponent] })
export class TaskRowModule {}
