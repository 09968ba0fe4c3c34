/*
 * Collects a reviewer's answers and opinion and moves the orders from InReview to Done. `submit`
 * goes through `submitStep` of the base class, while the form's `save` sends the step with
 * `sendStep`.
 */
import { Component } from '@angular/core';
import { FaultAction, FaultOrderStatus } from '@app/services/fault-repair';
import { RecordForm } from '@app/services/kept/record-form';
import { OrderStepPage } from '../../order-step-page';

/**
 * Also defines the form's type. Both answers start as 1, which means yes.
 */
const empty = { runSystem: 1, excludeFault: 1, auditOpinion: '' };

/** Form in which a reviewer accepts the repair of one or several work orders. */
@Component({ selector: 'app-pass', templateUrl: 'pass.page.html', standalone: false })
export class PassPage extends OrderStepPage<typeof empty> {
  override readonly form = new RecordForm('acceptance', {
    empty,
    findProblem: ({ auditOpinion }) => (auditOpinion ? undefined : '请输入审核意见'),
    save: (review) => this.sendStep({ ...review, buttonType: FaultAction.Pass, workOrderStatus: 1 }),
  });

  submit(): Promise<void> {
    return this.submitStep(FaultOrderStatus.InReview, FaultOrderStatus.Done, ({ auditOpinion }) => auditOpinion);
  }
}
