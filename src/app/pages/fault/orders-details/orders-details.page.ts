/*
 * Shows one work order with its progress and offers the actions that fit its state and the user's
 * permission. `doRefresh` first finds out the permission, then loads the order with it; `steps`
 * derives the buttons from both results. A button leads either to one of the order forms or to the
 * popover that closes the fault, after which the page loads again.
 */
import { Component, OnDestroy, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { Subscription, defaultIfEmpty, switchMap } from 'rxjs';
import { GestureEvent, RefreshablePage } from '@app/components/lists/refreshable-page';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { CommonService } from '@app/services/common.service';
import {
  FaultAction,
  FaultOrderStatus,
  FaultProgress,
  FaultRepairRecord,
  manageRepairs,
  partsOf,
  placeOf,
} from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { OverlayService } from '@app/services/overlay.service';
import { isMissing } from '@app/services/request/readers';
import { NotHandledPopoverComponent } from './not-handled-popover.component';

/** A button for the next action. Without `path`, it opens the popover to close the fault without a repair. */
interface NextStep {
  text: string;
  path?: 'appoint' | 'repair' | 'pass' | 'reject';
  color?: 'light';
}

/**
 * States without an entry offer managers nothing here. InRepair is missing because `steps` handles
 * it separately, as repairers may act in it too.
 */
const managersSteps: Partial<Record<FaultOrderStatus, NextStep[]>> = {
  [FaultOrderStatus.Open]: [
    { text: '不予处理', color: 'light' },
    { text: '工单指派', path: 'appoint' },
  ],
  [FaultOrderStatus.InReview]: [
    { text: '驳回', path: 'reject', color: 'light' },
    { text: '通过', path: 'pass' },
  ],
};

/** Details of a repair work order: the fault, the progress and the next actions. */
@Component({
  selector: 'app-orders-details',
  templateUrl: 'orders-details.page.html',
  styleUrl: 'orders-details.page.scss',
  standalone: false,
})
export class OrdersDetailsPage extends RefreshablePage implements OnInit, OnDestroy {
  /**
   * The order forms use this name in `shownBy` when they were opened from this page.
   */
  protected override readonly constructorName = 'faultDetailsPage';
  readonly id = inject(ActivatedRoute).snapshot.queryParamMap.get('id') ?? '';
  isManager = false;
  /** Undefined while loading. */
  data?: FaultRepairRecord;
  repairProgressList: FaultProgress[] = [];
  /** Undefined while loading, [] afterwards, a `Missing` after an error. */
  none?: readonly never[];

  private readonly faultService = inject(FaultService);
  private readonly commonService = inject(CommonService);
  private readonly orders = inject(Orders);
  private readonly overlays = inject(OverlayService);
  private readonly gallery = inject(PreviewService);
  private readonly navigation = inject(NavController);
  private readonly closing = new OneAtATime();
  /** The reason for closing the fault, to send it again after an error. */
  private auditOpinion = '';
  private load?: Subscription;

  /**
   * Depends on `none` alone. `data` may still hold the previous order while a new load is running.
   */
  get isLoading(): boolean {
    return !this.none;
  }

  get place(): string {
    return placeOf(this.data ?? {});
  }

  get pictures() {
    const { imageUrls = [], afterImageUrls = [] } = this.data ?? {};
    // A group without pictures is left out, also when the backend sends null.
    return [
      { name: '报修图片', addresses: imageUrls },
      { name: '维修后图片', addresses: afterImageUrls },
    ].filter(({ addresses }) => addresses?.length);
  }

  /** The actions that are available to the user in the current state. */
  get steps(): NextStep[] {
    if (!this.data) return [];
    // The conversion matters because `===` would not match a status that arrives as text.
    const status = Number(this.data.workOrderStatus) as FaultOrderStatus;
    if (status === FaultOrderStatus.InRepair) return this.showRepairBtn ? [{ text: '去修复', path: 'repair' }] : [];
    return (this.isManager && managersSteps[status]) || [];
  }

  get showRepairBtn(): boolean {
    // Without loaded data, the conversion gives NaN, and the comparison is false.
    return this.isManager || Number(this.data?.faultHandlerNum) > 0;
  }

  ngOnInit(): void {
    this.doRefresh();
  }

  ngOnDestroy(): void {
    this.load?.unsubscribe();
  }

  doRefresh(event?: GestureEvent): void {
    // Stops an earlier load, so that its late answer cannot replace the newer one.
    this.load?.unsubscribe();
    this.none = undefined;
    this.load = this.commonService
      .holds(manageRepairs)
      .pipe(
        defaultIfEmpty(false),
        switchMap((permissionAll) => {
          // Set before the order arrives, so that `steps` never combines new data with an old
          // permission.
          this.isManager = permissionAll;
          return this.faultService.findFaultProgress({ id: Number(this.id), permissionAll });
        }),
      )
      .subscribe((found) => {
        this.none = isMissing(found) ? found : [];
        // After an error, the details from an earlier load stay in place.
        if (isMissing(found)) return;
        this.data = found?.faultRepairRecord;
        this.repairProgressList = found?.repairProgressList ?? [];
      });
    // Runs when the load completes, fails or is unsubscribed, and at once if it has already ended.
    // The refresh gesture therefore finishes in every case.
    this.load.add(() => event?.target.complete());
  }

  parts(text?: string): string {
    return partsOf(text).join(',');
  }

  linesOf({ content }: FaultProgress): string[] {
    // Empty parts are dropped: 'a;;b' gives two lines, and missing content gives none.
    return content?.split(';').filter(Boolean) ?? [];
  }

  preview(address: string): void {
    void this.gallery.open([address]);
  }

  go({ path }: NextStep): void {
    if (path) this.toPath(path);
    else void this.presentPopover();
  }

  toPath(path: string): void {
    // With `type` 0, `OrderStepPage` sends a single `id` instead of `ids` and also names this page
    // in `shownBy`. `RepairPage` reads `address`.
    void this.navigation.navigateForward(path, { queryParams: { ids: this.id, type: 0, address: this.place } });
  }

  /** Closes the fault without a repair. */
  presentPopover(): Promise<void> {
    return this.closing.run(async () => {
      const inputs = { auditOpinion: this.auditOpinion };
      const answer = await this.overlays.form<typeof inputs, NotHandledPopoverComponent>(NotHandledPopoverComponent, inputs);
      // Compares with undefined, because an empty reason is allowed.
      if (answer?.auditOpinion === undefined) return;
      const { auditOpinion } = answer;
      // Stored before sending, so that the popover opens with this text if the request fails.
      this.auditOpinion = auditOpinion;
      const order = { workOrderStatus: 1, auditOpinion, buttonType: FaultAction.Close, id: this.id } as const;
      const { Open, NotHandled } = FaultOrderStatus;
      const arrived = () => this.faultService.haveMoved([this.id], Open, NotHandled, auditOpinion);
      const request = this.faultService.updateFaultProgress(order);
      // After a failure, the button stays, so that the user can open the written text again.
      if (await this.orders.send(request, { done: '操作成功', isRepeatable: true, arrived })) this.doRefresh();
    });
  }
}
