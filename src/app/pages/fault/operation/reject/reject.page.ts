import { Component, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronDown } from 'ionicons/icons';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { OrgUserChoice, OrgUserPickerComponent } from '@app/components/ui/people-picker/org-user-picker.component';
import { FaultAction } from '@app/services/fault-repair';
import { OrderStepPage } from '../../order-step-page';

addIcons({ chevronDown });

/** A reviewer sends repairs back: why, to whom and until when. */
@Component({ selector: 'app-reject', templateUrl: 'reject.page.html', standalone: false })
export class RejectPage extends OrderStepPage {
  readonly form = {
    runSystem: 1,
    excludeFault: 1,
    repairUser: '',
    repairUserIds: [] as number[],
    repairUserId: [] as (number | undefined)[],
    startHandlingTime: '',
    endHandlingTime: '',
    auditOpinion: '',
    workOrderStatus: 1,
    buttonType: FaultAction.Reject,
  };
  private readonly calendar = inject(RangeCalendarService);

  async selectPeople(): Promise<void> {
    const inputs = { data: this.form.repairUserIds };
    const choice = await this.overlays.modal<OrgUserChoice, OrgUserPickerComponent>(OrgUserPickerComponent, inputs);
    if (choice?.dismissed.type !== 'depart') return;
    const { data: people } = choice.dismissed;
    this.form.repairUser = people.map(({ userName, orgName }) => userName ?? orgName).join(',');
    this.form.repairUserIds = people.map(({ id }) => id);
    this.form.repairUserId = people.map(({ userId }) => userId);
  }

  async openCalendar(): Promise<void> {
    const range = await this.calendar.pickRange();
    if (!range) return;
    this.form.startHandlingTime = range.from.string;
    this.form.endHandlingTime = range.to.string;
  }

  submit(): Promise<void> {
    return this.sending.run(async () => {
      if (!this.form.repairUser) return this.refuse('请选择执行人员');
      if (!this.form.auditOpinion) return this.refuse('请输入审核意见');
      await this.send(this.faultService.updateFaultProgress({ ...this.form, ...this.orders }));
    });
  }
}
