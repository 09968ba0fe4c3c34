import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronDown } from 'ionicons/icons';
import { RoleUser, TaskSelectUserComponent } from '@app/components/ui/people-picker/task-select-user.component';
import { FaultAction } from '@app/services/fault-repair';
import { OrderStepPage } from '../order-step-page';

addIcons({ chevronDown });

/** Whom a work order is given to. */
interface Appointed {
  title: string;
  people: RoleUser[];
}

/** Says who repairs, who reviews, and when. */
@Component({ selector: 'app-appoint', templateUrl: 'appoint.page.html', standalone: false })
export class AppointPage extends OrderStepPage {
  isStopSystem = false;
  stopSystemDate = '';
  readonly repairers: Appointed = { title: '维修人', people: [] };
  readonly reviewers: Appointed = { title: '审核人', people: [] };
  readonly roles = [this.repairers, this.reviewers];
  startHandlingTime = '';
  endHandlingTime = '';
  workOrderDescription = '';

  namesOf({ people }: Appointed): string {
    return people.map(({ userName }) => userName).join(',');
  }

  /** Who leaves the picker by its way back gives the role to nobody. */
  async selectPeople(role: Appointed): Promise<void> {
    const inputs = { data: role.people, title: role.title };
    role.people = (await this.overlays.modal<RoleUser[], TaskSelectUserComponent>(TaskSelectUserComponent, inputs)) ?? [];
  }

  taskSubmit(): Promise<void> {
    return this.sending.run(async () => {
      const missing = this.findMissing();
      if (missing) return this.refuse(missing);
      await this.send(this.faultService.updateFaultProgress(this.order()), '提交成功');
    });
  }

  private findMissing(): string {
    if (!this.repairers.people.length) return '请选择维修人';
    if (!this.reviewers.people.length) return '请选择审核人';
    if (!this.startHandlingTime) return '请选择处理时间';
    return this.isStopSystem && !this.stopSystemDate ? '请选择停用时间' : '';
  }

  private order(): object {
    const { isStopSystem, repairers, reviewers } = this;
    return {
      isStopSystem: isStopSystem ? 1 : 2,
      stopSystemDate: isStopSystem ? this.stopSystemDate : '',
      repairUser: this.namesOf(repairers),
      repairUserIds: repairers.people.map(({ orgUserId }) => orgUserId),
      repairUserId: repairers.people.map(({ userId }) => userId),
      examineUser: this.namesOf(reviewers),
      examineUsers: reviewers.people.map(({ orgUserId }) => orgUserId),
      examineUserId: reviewers.people.map(({ userId }) => userId),
      startHandlingTime: this.startHandlingTime,
      endHandlingTime: this.endHandlingTime,
      workOrderDescription: this.workOrderDescription,
      workOrderStatus: 1,
      buttonType: FaultAction.Appoint,
      ...this.orders,
    };
  }
}
