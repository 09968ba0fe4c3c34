/*
 * Sends reviewed orders back to InRepair with new repairers, an opinion and an optional period.
 * The people picker and the calendar write straight into the form's value, which `save` later
 * passes to `sendStep`.
 */
import { Component, inject } from '@angular/core';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { OrgUserChoice, OrgUserPickerComponent } from '@app/components/ui/people-picker/org-user-picker.component';
import { FaultAction, FaultOrderStatus } from '@app/services/fault-repair';
import { RecordForm } from '@app/services/kept/record-form';
import { OrderStepPage } from '../../order-step-page';

const empty = {
  runSystem: 1,
  excludeFault: 1,
  repairUser: '',
  repairUserIds: [] as number[],
  repairUserId: [] as (number | undefined)[],
  startHandlingTime: '',
  endHandlingTime: '',
  auditOpinion: '',
};

/** Form in which a reviewer rejects repairs and assigns new repairers. */
@Component({ selector: 'app-reject', templateUrl: 'reject.page.html', standalone: false })
export class RejectPage extends OrderStepPage<typeof empty> {
  override readonly form = new RecordForm('rejection', {
    empty,
    // The period is not checked, so the form can be submitted without one.
    findProblem: ({ repairUser, auditOpinion }) => {
      if (!repairUser) return '请选择执行人员';
      return auditOpinion ? undefined : '请输入审核意见';
    },
    save: (review) => this.sendStep({ ...review, buttonType: FaultAction.Reject, workOrderStatus: 1 }),
  });
  private readonly calendar = inject(RangeCalendarService);

  async selectPeople(): Promise<void> {
    const { value } = this.form;
    const inputs = { data: value.repairUserIds };
    const choice = await this.overlays.modal<OrgUserChoice, OrgUserPickerComponent>(OrgUserPickerComponent, inputs);
    // Any other way of leaving the picker keeps the people chosen before.
    if (choice?.dismissed.type !== 'depart') return;
    const { data: people } = choice.dismissed;
    // The three fields come from the same list, so equal positions mean the same person. A missing
    // `userId` stays in as undefined: with [4, undefined], `sendStep` answers with a message and
    // does not call the backend.
    value.repairUser = people.map(({ userName, orgName }) => userName ?? orgName).join(',');
    value.repairUserIds = people.map(({ id }) => id);
    value.repairUserId = people.map(({ userId }) => userId);
  }

  async openCalendar(): Promise<void> {
    const range = await this.calendar.pickRange();
    // Without a chosen range, the earlier period stays.
    if (!range) return;
    Object.assign(this.form.value, { startHandlingTime: range.from.string, endHandlingTime: range.to.string });
  }

  submit(): Promise<void> {
    return this.submitStep(FaultOrderStatus.InReview, FaultOrderStatus.InRepair, ({ auditOpinion }) => auditOpinion);
  }
}
