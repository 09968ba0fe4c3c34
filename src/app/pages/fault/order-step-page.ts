import { Directive, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Observable, of } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { FaultOrderStatus, RepairOrders, RepairStep } from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import type { RecordForm } from '@app/services/kept/record-form';
import { OverlayService } from '@app/services/overlay.service';
import { ScreenName } from '@app/services/refresh.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';

/** The query parameter `type` if the form was opened for the orders that the user has selected in the list. */
const fromList = 1;

/** Base class of the forms that move one or several repair work orders to their next state. */
@Directive()
export abstract class OrderStepPage<T extends object> implements OnInit {
  abstract readonly form: RecordForm<T>;
  protected readonly basePageService = inject(BasePageService);
  protected readonly faultService = inject(FaultService);
  protected readonly overlays = inject(OverlayService);
  protected readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  protected readonly ids = this.query.getAll('ids');
  private readonly isFromList = Number(this.query.get('type')) === fromList;
  protected readonly shownBy: ScreenName[] = this.isFromList ? ['faultRepairPage'] : ['faultRepairPage', 'faultDetailsPage'];

  ngOnInit(): void {
    void this.form.open(...this.ids);
  }

  cancel(): void {
    this.basePageService.back();
  }

  /** Submits the form, which moves the work orders from one status to another. `textOf` returns what the user has written. */
  protected submitStep(from: FaultOrderStatus, to: FaultOrderStatus, textOf: (form: T) => string, done?: string): Promise<void> {
    return this.form.submit({
      message: '',
      shownBy: this.shownBy,
      // For several work orders, the reply lists those that a colleague has already changed.
      done: ({ msg }) => (this.ids.length > 1 && msg) || done,
      isRepeatable: true,
      arrived: (sent) => this.faultService.haveMoved(this.ids, from, to, textOf(sent)),
    });
  }

  protected get orders(): RepairOrders {
    return this.isFromList ? { ids: this.ids } : { id: this.ids[0] ?? '' };
  }

  protected sendStep(step: RepairStep): Observable<ReplyEnvelope> {
    const values: unknown[] = Object.values(step).flat();
    // The backend may ignore people without an id, and still report a success.
    if (values.some((value) => value === undefined || value === null)) return of({ msg: '人员数据不完整，无法提交' });
    return this.faultService.updateFaultProgress({ ...step, ...this.orders });
  }
}
