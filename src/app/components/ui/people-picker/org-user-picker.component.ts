/*
 * Lets the user tick people in the organisation tree and closes the modal with an answer that
 * tells confirming from cancelling. Both footer buttons and the back action end in `answer`, which
 * wraps the result in `dismissed`.
 */
import { Component } from '@angular/core';
import { OrgUserNode } from '@app/services/task';
import { OrganisationPicker } from './organisation-picker';

export interface OrgUserChoice {
  dismissed: { type: 'depart'; data: OrgUserNode[] } | { type: 'cancel'; data: '' };
}

@Component({
  selector: 'app-select-department',
  templateUrl: 'people-picker.html',
  standalone: false,
})
export class OrgUserPickerComponent extends OrganisationPicker {
  override title = '维修人';
  override placeholder = '请输入公司名称、姓名、电话号码';

  override get buttons() {
    const count = this.tree.chosen().size;
    return { otherText: '取消', other: () => this.leave(), doneText: count ? `确定（已选${count}人）` : '确定' };
  }

  /**
   * Confirming with nobody ticked still answers `depart`, with an empty list, so callers must not
   * take that type to mean somebody was chosen.
   */
  done(): void {
    this.answer({ type: 'depart', data: this.selected });
  }

  leave(): void {
    this.answer({ type: 'cancel', data: '' });
  }

  private answer(dismissed: OrgUserChoice['dismissed']): void {
    void this.overlays.close({ dismissed } satisfies OrgUserChoice);
  }
}
