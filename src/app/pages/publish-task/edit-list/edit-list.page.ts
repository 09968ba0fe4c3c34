import { Component } from '@angular/core';
import { TaskListRow } from '@app/services/published-task';
import { PublishListPage } from '../task-list/publish-list.page';

/** List of the unfinished tasks, in which a manager selects a task to edit. */
@Component({
  selector: 'app-edit-list',
  templateUrl: '../task-list/publish-list.page.html',
  standalone: false,
})
export class EditListPage extends PublishListPage {
  protected override readonly constructorName = 'EditListPage';
  override readonly title = '编辑任务';
  override readonly hasSegments = false;

  override get hasMenu(): boolean {
    return true;
  }

  override goView({ taskName: name, id }: TaskListRow): void {
    this.openTask('/edit-task', { name, id });
  }
}
