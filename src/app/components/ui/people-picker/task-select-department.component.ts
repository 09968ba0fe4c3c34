import { Component } from '@angular/core';
import { OrgUserNode } from '@app/services/task';
import { OrganisationPicker } from './organisation-picker';

export interface PeopleChoice {
  selected: OrgUserNode[];
}

/** People picker that also confirms the selection when the user goes back. Returns undefined if the people were not loaded. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- keeps its name without the prefix `app`
  selector: 'task-select-department',
  templateUrl: 'people-picker.html',
  standalone: false,
})
export class TaskSelectDepartmentComponent extends OrganisationPicker {
  override get heading(): string {
    return `请选择${this.title}（${this.tree.chosen().size}/${this.total}）`;
  }

  leave(): void {
    this.done();
  }

  done(): void {
    const choice: PeopleChoice | undefined = this.isLoaded ? { selected: this.selected } : undefined;
    void this.overlays.close(choice);
  }
}
