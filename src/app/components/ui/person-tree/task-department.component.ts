import { Component, Input } from '@angular/core';
import { OrgType, PersonNode, PersonTree } from './person-tree';

/** One level of an organisation, with the levels below it. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the level's own name
  selector: 'task-department',
  templateUrl: 'task-department.component.html',
  styleUrl: 'task-department.component.scss',
  standalone: false,
})
export class TaskDepartmentComponent {
  @Input({ required: true }) tree!: PersonTree;
  @Input() data: PersonNode[] = [];
  protected readonly OrgType = OrgType;

  treeDisplay(node: PersonNode): void {
    node.show = !node.show;
  }
}
