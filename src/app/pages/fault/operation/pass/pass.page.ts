import { Component } from '@angular/core';
import { FaultAction } from '@app/services/fault-repair';
import { OrderStepPage } from '../../order-step-page';

/** A reviewer accepts the repair of one or several work orders. */
@Component({ selector: 'app-pass', templateUrl: 'pass.page.html', standalone: false })
export class PassPage extends OrderStepPage {
  readonly form = { runSystem: 1, excludeFault: 1, auditOpinion: '', workOrderStatus: 1, buttonType: FaultAction.Pass };

  submit(): Promise<void> {
    return this.sending.run(async () => {
      if (!this.form.auditOpinion) return this.refuse('请输入审核意见');
      await this.send(this.faultService.updateFaultProgress({ ...this.form, ...this.orders }));
    });
  }
}
