/*
 * Assigns people and a period to repair work orders. The form record starts from `empty`, is
 * checked by `findProblem`, and on saving is converted by `toSent` and passed to `sendStep` of the
 * base class. `taskSubmit` starts this through `submitStep`.
 */
import { Component } from '@angular/core';
import { RoleUser, TaskSelectUserComponent } from '@app/components/ui/people-picker/task-select-user.component';
import { FaultAction, FaultOrderStatus, RepairStep } from '@app/services/fault-repair';
import { RecordForm } from '@app/services/kept/record-form';
import { OrderStepPage } from '../order-step-page';

const empty = {
  isStopSystem: false,
  stopSystemDate: '',
  repairers: [] as RoleUser[],
  reviewers: [] as RoleUser[],
  startHandlingTime: '',
  endHandlingTime: '',
  workOrderDescription: '',
};

/** Form to assign repairers, reviewers and a period to repair work orders. */
@Component({ selector: 'app-appoint', templateUrl: 'appoint.page.html', standalone: false })
export class AppointPage extends OrderStepPage<typeof empty> {
  /**
   * `as const` keeps the field names as literal types, so `selectPeople` can use them to index the
   * form value.
   */
  readonly roles = [
    { title: '维修人', field: 'repairers' },
    { title: '审核人', field: 'reviewers' },
  ] as const;
  readonly namesOf = namesOf;
  override readonly form = new RecordForm('appointment', {
    empty,
    findProblem,
    save: (appointment) => this.sendStep(toSent(appointment)),
  });

  /** Opens the people picker. Leaving it with the back button clears the selection. */
  async selectPeople({ title, field }: AppointPage['roles'][number]): Promise<void> {
    const { value } = this.form;
    const inputs = { data: value[field], title };
    value[field] = (await this.overlays.modal<RoleUser[], TaskSelectUserComponent>(TaskSelectUserComponent, inputs)) ?? [];
  }

  taskSubmit(): Promise<void> {
    const { Open, InRepair } = FaultOrderStatus;
    return this.submitStep(Open, InRepair, ({ workOrderDescription }) => workOrderDescription, '提交成功');
  }
}

const namesOf = (people: RoleUser[]): string => people.map(({ userName }) => userName).join(',');

/**
 * Reports the first gap in this order. The end time and description may stay blank, and the stop
 * date is required only if the system is stopped.
 */
function findProblem({
  repairers,
  reviewers,
  startHandlingTime,
  isStopSystem,
  stopSystemDate,
}: typeof empty): string | undefined {
  if (!repairers.length) return '请选择维修人';
  if (!reviewers.length) return '请选择审核人';
  if (!startHandlingTime) return '请选择处理时间';
  return isStopSystem && !stopSystemDate ? '请选择停用时间' : undefined;
}

/**
 * `times` carries the start, end and description over unchanged. A stop date entered before the
 * switch was turned off is blanked, so it does not reach the backend. Names are joined into one
 * text, such as 'A,B', while ids stay lists in the same order.
 */
const toSent = ({ isStopSystem, stopSystemDate, repairers, reviewers, ...times }: typeof empty): RepairStep => ({
  ...times,
  buttonType: FaultAction.Appoint,
  isStopSystem: isStopSystem ? 1 : 2,
  stopSystemDate: isStopSystem ? stopSystemDate : '',
  repairUser: namesOf(repairers),
  repairUserIds: repairers.map(({ orgUserId }) => orgUserId),
  repairUserId: repairers.map(({ userId }) => userId),
  examineUser: namesOf(reviewers),
  examineUsers: reviewers.map(({ orgUserId }) => orgUserId),
  examineUserId: reviewers.map(({ userId }) => userId),
  workOrderStatus: 1,
});
