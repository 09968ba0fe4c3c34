import { Component, Input, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { RoleUserGroup, TaskUser } from '@app/services/published-task';
import { TaskService } from '@app/services/task.service';
import { TickNode, TickTree } from '@app/components/ui/tick-tree/tick-tree';
import { PeoplePicker } from './people-picker';

/** A user in the list of a role. Users with several roles are listed several times. */
export interface RoleUser extends TaskUser {
  /** Id of the role. */
  pid?: number;
  checked?: boolean;
}

/** People picker that groups people by role. Returns the selected people, or undefined if the user goes back. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- keeps its name without the prefix `app`
  selector: 'task-select-user',
  templateUrl: 'people-picker.html',
  standalone: false,
})
export class TaskSelectUserComponent extends PeoplePicker<RoleUser> {
  /** People who are selected initially. */
  @Input() data?: TaskUser[];
  override readonly tree = new TickTree<RoleUser>();
  private readonly taskService = inject(TaskService);

  override get buttons() {
    return { otherText: '重置', other: () => this.reset(), doneText: `确定(${this.tree.chosen().size})` };
  }

  protected override get chosenIds(): number[] {
    return (this.data ?? []).map(({ userId }) => userId);
  }

  reset(): void {
    this.tree.show(this.tree.nodes());
    this.tree.choose([]);
  }

  done(): void {
    void this.overlays.close(this.selected);
  }

  /** If the people could not be loaded, the initial selection is returned unchanged. */
  leave(): void {
    void this.overlays.close(this.isLoaded ? undefined : this.data);
  }

  protected find(query: string): Observable<TickNode<RoleUser>[] | undefined> {
    return this.taskService.roleList(query || undefined).pipe(map(({ object }) => object?.map(toGroup)));
  }
}

const toGroup = ({ id: pid, roleName, userList }: RoleUserGroup): TickNode<RoleUser> => ({
  name: roleName,
  children: (userList ?? []).map((user) => ({ name: user.userName, id: user.userId, value: { ...user, pid, checked: true } })),
});
