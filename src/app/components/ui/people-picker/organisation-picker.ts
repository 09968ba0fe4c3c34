/*
 * Loads the organisation through the task service and turns its nested rows into tick nodes for
 * the base class, which shows and filters them.
 */
import { Directive, Input, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { mapPersonUnshift } from '@app/services/organisation-tree';
import { isSuccess } from '@app/services/request/reply-envelope';
import { OrgType, OrgUserNode } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { TickNode, TickTree } from '@app/components/ui/tick-tree/tick-tree';
import { PeoplePicker } from './people-picker';

/** People picker that groups people by company and department. */
@Directive()
export abstract class OrganisationPicker extends PeoplePicker<OrgUserNode> {
  /** Ids of the people who are selected initially. */
  @Input() data: number[] = [];
  override readonly tree = new TickTree<OrgUserNode>(true);
  private readonly taskService = inject(TaskService);

  protected override get chosenIds(): number[] {
    return this.data;
  }

  /**
   * A failed reply becomes undefined, which the base class ignores, so the picker stays unloaded.
   * A successful reply without a list becomes an empty tree and counts as loaded.
   */
  protected find(query: string): Observable<TickNode<OrgUserNode>[] | undefined> {
    return this.taskService
      .loadUserTree(query || undefined)
      .pipe(map((reply) => (isSuccess(reply) ? mapPersonUnshift(reply.listObj ?? []).map(toNode) : undefined)));
  }
}

/**
 * Only people get an id and a value; a unit just has a name and its converted children. `children`
 * is taken out first, so it isn't part of the value that the picker returns.
 */
function toNode({ children, ...row }: OrgUserNode): TickNode<OrgUserNode> {
  const { id, orgName: name, orgType } = row;
  if (orgType === OrgType.Person) return { name, id, value: { ...row, deleted: true } };
  return { name, icon: orgType === OrgType.Company ? 'assets/svg/framework.svg' : undefined, children: children?.map(toNode) };
}
