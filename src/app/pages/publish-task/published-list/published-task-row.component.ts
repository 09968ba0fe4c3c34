/*
 * Displays one published task, passed in as a required input. With OnPush, changing a field inside
 * the same row object does not update the view; the list has to pass a new object.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TaskListRow } from '@app/services/published-task';
import { difference } from '@app/services/utilities';

@Component({
  selector: 'app-published-task-row',
  templateUrl: 'published-task-row.component.html',
  styleUrl: 'published-task-row.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class PublishedTaskRowComponent {
  readonly task = input.required<TaskListRow>();
  /**
   * Templates can reach only members of the class, hence this field for an imported function.
   */
  protected readonly difference = difference;
}
