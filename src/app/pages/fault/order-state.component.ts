/*
 * Shows the status of an order as a tag. Text and CSS class come from the same computed entry of
 * `states`, so they always change together.
 */
import { ChangeDetectionStrategy, Component, NgModule, computed, input } from '@angular/core';
import { FaultOrderStatus } from '@app/services/fault-repair';

const states: Partial<Record<FaultOrderStatus, { text: string; look: string }>> = {
  [FaultOrderStatus.Open]: { text: '待指派', look: 'fault' },
  [FaultOrderStatus.InRepair]: { text: '维修中', look: 'warning' },
  [FaultOrderStatus.InReview]: { text: '审核中', look: 'info' },
  [FaultOrderStatus.Done]: { text: '已完成', look: 'normal' },
};

/** Label with the state of a repair work order. */
@Component({
  selector: 'app-order-state',
  template: '{{ state().text }}',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': "'ui-tag ' + state().look" },
  standalone: false,
})
export class OrderStateComponent {
  readonly status = input<FaultOrderStatus>();
  /**
   * `Number` also accepts a status that arrives as text. A status without an entry, such as
   * NotHandled, gets the fallback label.
   */
  readonly state = computed(() => states[Number(this.status()) as FaultOrderStatus] ?? { text: '不予处理', look: 'normal' });
}

@NgModule({ declarations: [OrderStateComponent], exports: [OrderStateComponent] })
export class OrderStateModule {}
