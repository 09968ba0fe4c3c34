import { Component, EventEmitter, Input, Output } from '@angular/core';
import { OrgUnit } from '@app/services/device';

/** A unit of the organisation with its subunits. */
export interface Department extends OrgUnit {
  children?: Department[];
  /** Whether the subunits are collapsed. */
  show?: boolean;
}

const department = 3;

/** Tree of the organisation. Only departments can be selected. */
@Component({
  selector: 'app-department',
  templateUrl: 'department-tree.component.html',
  styleUrl: 'department-tree.component.scss',
  standalone: false,
})
export class DepartmentTreeComponent {
  @Input() data: Department[] = [];
  /** Id of the selected department. */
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
