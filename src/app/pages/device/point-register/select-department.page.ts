/*
 * Lets the user pick one department from a tree and returns it to the opener of the modal. The
 * tree loads on init, a pick is kept until the modal closes, and cancelling and confirming end in
 * the same call with different data. An empty string stands for no department.
 */
import { Component, Input, OnInit, inject } from '@angular/core';
import { mapPerson } from '@app/services/organisation-tree';
import { OverlayService } from '@app/services/overlay.service';
import { DeviceService } from '@app/services/device.service';
import { isMissing } from '@app/services/request/readers';
import { Department } from './department-tree.component';

export interface DepartmentChoice {
  dismissed: { type: 'depart'; data: Department | '' };
}

/** Modal to select the department that is responsible for a check point. */
@Component({
  selector: 'app-select-department',
  templateUrl: 'select-department.page.html',
  standalone: false,
})
export class SelectDepartmentPage implements OnInit {
  /** The department selected before. */
  @Input() data?: { orgId?: number | '' };
  orgId?: number | '';
  /** Undefined while loading. */
  tree?: Department[];
  /**
   * Stays empty while orgId shows the earlier choice, so confirming without a new pick passes the
   * same empty string as cancelling.
   */
  private picked: Department | '' = '';
  private readonly deviceService = inject(DeviceService);
  private readonly overlays = inject(OverlayService);

  ngOnInit(): void {
    this.orgId = this.data?.orgId;
    this.load();
  }

  load(): void {
    this.tree = undefined;
    // A missing result is stored unmapped, as mapPerson needs real units.
    this.deviceService
      .findByDepartmentTree()
      .subscribe((units) => (this.tree = isMissing(units) ? units : mapPerson<Department>(units)));
  }

  pick(department: Department): void {
    this.picked = department;
    this.orgId = department.id;
  }

  cancel(): void {
    this.closeWith('');
  }

  sure(): void {
    this.closeWith(this.picked);
  }

  private closeWith(data: Department | ''): void {
    const choice: DepartmentChoice = { dismissed: { type: 'depart', data } };
    void this.overlays.close(choice);
  }
}
