import { Component, EventEmitter, Input, Output } from '@angular/core';
import { OrgUnit } from '@app/services/device';

/** A unit with those below it. */
export interface Department extends OrgUnit {
  children?: Department[];
  /** What lies below it is folded away. */
  show?: boolean;
}

const department = 3;

/** One level of an organisation, with the levels below it. Only departments can be picked. */
@Component({
  selector: 'app-department',
  templateUrl: 'department-tree.component.html',
  styleUrl: 'department-tree.component.scss',
  standalone: false,
})
export class DepartmentTreeComponent {
  @Input() data: Department[] = [];
  /** The marked one. */
  @Input() orgId?: number | '';
  @Output() readonly voted = new EventEmitter<Department>();

  isDepartment({ orgType }: Department): boolean {
    return orgType === department;
  }

  pick(row: Department): void {
    if (this.isDepartment(row)) this.voted.emit(row);
  }

  fold(row: Department): void {
    row.show = !row.show;
    this.pick(row);
  }
}
