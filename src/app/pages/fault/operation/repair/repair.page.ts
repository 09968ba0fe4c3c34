/*
 * Describes a repair and moves the order from InRepair to InReview. The form starts from the
 * stored record and can be completed with `submit` or only saved with `saveInfo`. Both convert the
 * value with `toSent`, but they call different methods of the service.
 */
import { Component, ViewChild } from '@angular/core';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { FaultAction, FaultOrderStatus, Repair, RepairResult } from '@app/services/fault-repair';
import { RecordForm } from '@app/services/kept/record-form';
import { OrderStepPage } from '../../order-step-page';

const empty: Repair = { maintenanceMethod: '维修', securityMeasures: '', maintenanceResult: '', afterImageUrls: [] };

/** Form to describe how a fault was repaired. */
@Component({ selector: 'app-repair', templateUrl: 'repair.page.html', styleUrl: 'repair.page.scss', standalone: false })
export class RepairPage extends OrderStepPage<Repair> {
  readonly address = this.query.get('address') ?? '';
  readonly methods = ['维修', '更换', '移位', '增设', '清除', '其他'].map((value) => ({ text: value, value }));
  @ViewChild(PhotoComponent) private readonly photos?: PhotoComponent;
  override readonly form = new RecordForm<Repair>('repair', {
    empty,
    // Reads only the first id, since one form holds the record of one order.
    read: () => this.faultService.findFaultRepairRecord({ id: this.ids[0] ?? '' }),
    photos: { box: () => this.photos, field: 'afterImageUrls' },
    // A new image or one stored earlier is enough. The demand is dropped if the photo component
    // reports `noPermission`.
    findProblem: ({ afterImageUrls }): string | undefined =>
      this.photos?.noPermission || this.form.images.length || afterImageUrls.length ? undefined : '请上传图片',
    save: (repair) => this.sendStep(toSent(repair)),
  });

  submit(): Promise<void> {
    const { InRepair, InReview } = FaultOrderStatus;
    return this.submitStep(InRepair, InReview, (repair) => repair.maintenanceResult || repair.securityMeasures, '提交成功');
  }

  /** Saves the repair without completing it. */
  saveInfo(): Promise<void> {
    // Uses `updateFaultRepair`, whereas `submit` ends in `updateFaultProgress` through `sendStep`.
    const save = (repair: Repair) => this.faultService.updateFaultRepair({ ...toSent(repair), ...this.orders });
    return this.form.submit({ message: '', done: '提交成功', shownBy: this.shownBy }, { save });
  }
}

/**
 * Replaces the list of addresses by one string: ['a', 'b'] becomes 'a;b', and an empty list
 * becomes ''.
 */
const toSent = ({ afterImageUrls, ...repair }: Repair): RepairResult => ({
  ...repair,
  buttonType: FaultAction.Repair,
  afterImageUrl: afterImageUrls.join(';'),
  workOrderStatus: 2,
});
