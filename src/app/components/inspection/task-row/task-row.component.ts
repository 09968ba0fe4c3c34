import { Component, Input, NgModule } from '@angular/core';
import { Task, TaskStatus } from '@app/services/task';
import { ComponentsModule } from '@app/components/ui/components.module';

/** What lists tell of a work order. */
@Component({
  selector: 'app-task-row',
  templateUrl: 'task-row.component.html',
  styleUrl: 'task-row.component.scss',
  standalone: false,
})
export class TaskRowComponent {
  @Input({ required: true }) task!: Task;
  /** Stands at the upper right, coloured while somebody has to act. */
  @Input() label = '';

  get isOpen(): boolean {
    return this.task.taskStatus === TaskStatus.Executing || this.task.taskStatus === TaskStatus.CheckPending;
  }
}

@NgModule({ declarations: [TaskRowComponent], imports: [ComponentsModule], exports: [TaskRowComponent] })
export class TaskRowModule {}
