/*
 * Lists repair work orders in two tabs, with filters, a count for each state and a selection mode
 * for acting on several orders at once. The filters live in several fields, which `criteria` joins
 * into one query; `fetch` then waits for the user's permission and adds it. Most changes take
 * effect by asking the inherited `pages` to load again, after the fields are set. Selection mode
 * lasts as long as `batch` is set, and turns a tap on an order into a tick instead of opening it.
 */
import { Component, ViewChild, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular';
import { Observable, defaultIfEmpty, of, shareReplay, switchMap } from 'rxjs';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { SearchKind } from '@app/kinds/device-kind';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import {
  FaultCounts,
  FaultFilter,
  FaultOrderStatus,
  FaultQuery,
  FaultRepairRecord,
  manageRepairs,
  partsOf,
  placeOf,
} from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import { OverlayService } from '@app/services/overlay.service';
import { Page, PageReply, Paging } from '@app/services/request/readers';
import { filterOf, noChoices, summaryOf } from './fault-choices';
import { FaultFilterComponent } from './fault-filter.component';

type ListType = 1 | 2;
/**
 * Leaves out the permission because `criteria` returns at once, while the permission arrives
 * through an observable. `fetch` puts it in.
 */
type Query = Omit<FaultQuery, 'permissionAll'>;

/** An action for several selected work orders. */
interface Batch {
  name: string;
  eve: string;
  path: string;
  /** The state that the work orders must have. */
  status: FaultOrderStatus;
}

/**
 * Two entries share the state InReview, so only `eve` tells the actions apart. It must be unique
 * and differ from `add`, the key that `showMore` uses for a new report.
 */
const batches: Batch[] = [
  { name: '指派', eve: 'appoint', path: '/appoint', status: FaultOrderStatus.Open },
  { name: '通过', eve: 'pass', path: '/pass', status: FaultOrderStatus.InReview },
  { name: '驳回', eve: 'reject', path: '/reject', status: FaultOrderStatus.InReview },
];

/**
 * The keys are the values of `ListType`. No state occurs in both tabs, which is why `active`
 * remembers one for each tab.
 */
const statusList = {
  1: [
    { id: FaultOrderStatus.Open, value: '待指派' },
    { id: FaultOrderStatus.InRepair, value: '维修中' },
    { id: FaultOrderStatus.InReview, value: '审核中' },
  ],
  2: [
    { id: FaultOrderStatus.Done, value: '已完成' },
    { id: FaultOrderStatus.NotHandled, value: '不予处理' },
  ],
};

/**
 * `as const` keeps each `field` as a literal type, so that it can index a `FaultFilter`.
 */
const searches = [
  { name: '设备名称', eve: 'name', field: 'deviceName' },
  { name: '巡查点ID', eve: 'check', field: 'checkPointQrNo' },
] as const;

/**
 * With 14 orders ticked, `tick` still adds one; with 15 it shows a message instead.
 */
const mostChecked = 15;

/** List of the project's repair work orders. */
@Component({
  selector: 'app-fault-repair',
  templateUrl: 'fault-repair.page.html',
  styleUrl: 'fault-repair.page.scss',
  standalone: false,
})
export class FaultRepairPage extends PagedListPage<FaultRepairRecord, Query, FaultCounts> {
  /**
   * The order forms name this screen in their `shownBy`, so the spelling must be the same there.
   */
  protected override readonly constructorName = 'faultRepairPage';
  protected override readonly loadsOnEntry = true;
  /** 1 to do, 2 completed. */
  listType: ListType = 1;
  /** All filters except the state, which is separate for each tab. */
  allToDo: FaultFilter = {};
  /**
   * A missing or undefined entry means that the tab shows orders in all of its states.
   */
  readonly active: Partial<Record<ListType, FaultOrderStatus>> = {};
  /** Filter by building and floor. Applies to the next request, while the other filters wait until the user confirms the menu. */
  place: Place = {};
  /**
   * Choices made in the menu. They reach `allToDo` only when `applyFilter` converts them.
   */
  searchName = noChoices();
  readonly searches = searches;
  searchKind: SearchKind = searches[0];
  startDate = '';
  endDate = '';
  /** Summary of the active filters. */
  fliterVal = '';
  /** Undefined while loading. */
  counts?: Map<FaultOrderStatus, number>;
  /**
   * Undefined until the permission is first known, so `doRefresh` can tell a first answer from a
   * changed one.
   */
  isManager?: boolean;
  /**
   * Replaced by each `doRefresh`. Until then, a request would go out without the permission.
   */
  private rights = of(false);
  /** The action for which the user is selecting work orders. */
  batch?: Batch;
  /**
   * Ids of the ticked orders. Ticks are added only while `batch` is set, and `endBatch` clears
   * both, so a filled set implies a batch.
   */
  readonly checkedList = new Set<number>();
  readonly firstPart = (order: FaultRepairRecord) => partsOf(order.faultLocation)[0];
  readonly placeOf = placeOf;

  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;
  @ViewChild(FaultFilterComponent) private readonly choices?: FaultFilterComponent;
  private readonly faultService = inject(FaultService);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);
  private readonly navigation = inject(NavController);

  constructor() {
    super();
    // Reports that were waiting on the phone may be in the list now.
    const uploaded = inject(EventsService).getActiveValue('offlineUploaded');
    // An upload during a selection does not reload the list, which would disturb the ticks.
    // `takeUntilDestroyed` without an argument needs an injection context, so this has to stay in
    // the constructor.
    uploaded.pipe(takeUntilDestroyed()).subscribe(() => this.batch || this.refresh());
  }

  get statusList() {
    return statusList[this.listType];
  }

  /** Keeps the selection if the user returns without having submitted the form. */
  override ionViewWillEnter(): void {
    // `takeChange` comes first so that it is called on every entry; with the operands swapped, it
    // would be skipped outside a selection.
    if (this.takeChange() || !this.batch) this.doRefresh();
  }

  /** Also ends the selection, because some of the work orders may no longer exist. */
  override doRefresh(...given: Parameters<PagedListPage<FaultRepairRecord>['doRefresh']>): void {
    this.endBatch();
    // Must be set before `super.doRefresh`, because `fetch` reads this field when called.
    // `defaultIfEmpty` turns a lookup without an answer into no permission; otherwise `fetch`
    // would never send its request. `shareReplay` lets all pages and the subscription below use
    // one lookup.
    this.rights = this.commonService.holds(manageRepairs).pipe(defaultIfEmpty(false), shareReplay(1));
    super.doRefresh(...given);
    this.rights.subscribe((isManager) => {
      const before = this.isManager;
      this.isManager = isManager;
      // Reloads the list only if the permission has changed. The first request has waited for the permission.
      if (before !== undefined && before !== isManager) void this.pages.refresh();
    });
  }

  changeList(listType: ListType): void {
    if (listType === this.listType) return;
    this.listType = listType;
    void this.pages.replace();
  }

  /**
   * Choosing the active state again switches it off: 维修中 chosen twice ends as undefined, and
   * `criteria` then sends an empty list of states.
   */
  changeStatus(status: FaultOrderStatus): void {
    this.active[this.listType] = this.active[this.listType] === status ? undefined : status;
    void this.pages.renew();
  }

  /**
   * Writes only the field of the current search kind. `selectKind` has emptied the other one, so
   * the two texts are not combined.
   */
  override search(event: Event): void {
    const text = (event.target as HTMLInputElement).value ?? '';
    this.allToDo = { ...this.allToDo, [this.searchKind.field]: text };
    void this.pages.renew();
  }

  openMenu(): void {
    this.choices?.readDevices();
    this.menu?.open();
  }

  applyFilter(): void {
    // Both dates are required for a period.
    if (!this.startDate || !this.endDate) this.startDate = this.endDate = '';
    const { startDate, endDate } = this;
    // Without a period, `startDate` is empty and so is the third part of the summary.
    this.fliterVal = summaryOf(this.place, this.searchName, startDate && `${startDate}至${endDate}`);
    // Empty dates are written too, so that a period applied earlier disappears. The place is not
    // copied, because `criteria` reads it from `place`.
    Object.assign(this.allToDo, filterOf(this.searchName), { startDate, endDate });
    void this.pages.renew();
  }

  /** Selects a place, and clears the device and the check point, which belong to the previous place. */
  setPlace(place: Place): void {
    this.place = place;
    Object.assign(this.searchName, { deviceQrNo: '', checkPointName: '', checkPointQrNo: '' });
  }

  /** The list reloads only when the user confirms the menu. */
  resetFilter(): void {
    this.place = {};
    this.searchName = noChoices();
    this.startDate = this.endDate = '';
    this.allToDo = {};
    // The other tab keeps its state filter.
    this.active[this.listType] = undefined;
  }

  clearFilter(): void {
    this.fliterVal = '';
    this.resetFilter();
    // Must follow `resetFilter`, which may just have cleared this state. Without it, orders that
    // the batch action cannot handle would appear for ticking.
    if (this.batch) this.active[1] = this.batch.status;
    void this.pages.renew();
  }

  /**
   * Does not reload. After a search by device name, choosing 巡查点ID empties `deviceName`, but the
   * list stays as it is until the next request.
   */
  selectKind(kind: SearchKind): void {
    this.searchKind = kind;
    for (const { field } of searches) if (field !== kind.field) this.allToDo[field] = '';
  }

  async showMore(event: Event): Promise<void> {
    // The batch actions need states that occur only in the first tab.
    const isManager = this.listType === 1 && this.isManager;
    const btns = [{ name: '报修', eve: 'add' }, ...(isManager ? batches : [])];
    const choice = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, { btns });
    if (choice === 'add') void this.navigation.navigateForward('/add-fault');
    // Finds nothing for `add` or when the user chose nothing, so no selection starts then.
    const batch = batches.find(({ eve }) => eve === choice);
    if (batch) this.startBatch(batch);
  }

  /**
   * The id is checked before the mode, because an order without one can be neither ticked nor
   * opened.
   */
  open(order: FaultRepairRecord): void {
    if (!order.id) void this.basePageService.toast({ message: '工单数据不完整，无法打开' });
    else if (this.batch) this.tick(order);
    else void this.navigation.navigateForward('/orders-details', { queryParams: { id: order.id } });
  }

  cancelBatch(): void {
    this.endBatch();
    this.active[1] = undefined;
    void this.pages.renew();
  }

  async openBatchForm(): Promise<void> {
    if (!this.checkedList.size) return this.basePageService.toast({ message: '请选择需要操作的内容' });
    // Angular writes the array as a repeated parameter, so ids 3 and 7 become `ids=3&ids=7`. With
    // `type` 1, `OrderStepPage` sends the orders as `ids` and names only this list in `shownBy`.
    const queryParams = { ids: [...this.checkedList], type: 1 };
    await this.navigation.navigateForward(this.batch!.path, { queryParams });
  }

  protected fetch(query: Query & Paging): Observable<PageReply<FaultRepairRecord, FaultCounts>> {
    return this.rights.pipe(switchMap((permissionAll) => this.faultService.findFaultList({ ...query, permissionAll })));
  }

  /**
   * Reads the current fields on every call, so they must be set before `pages` is asked to load.
   * The place is spread after `allToDo` and wins over fields of the same name there.
   */
  protected override criteria(): Query {
    const status = this.active[this.listType];
    const place = { buildingId: this.place.building?.id, buildingFloorId: this.place.floor?.id };
    const filter = { ...this.allToDo, ...place, screenCondition: status ? [status] : [] };
    return { ...this.commonService.buildParams(filter), optionState: this.listType };
  }

  protected override taken({ more }: Page<FaultRepairRecord, FaultCounts>): void {
    // A reply without counts gives an empty map, not undefined, which would mean that they are
    // still loading.
    this.counts = new Map(more?.repairRecords?.map(({ workOrderStatus, totalCount }) => [workOrderStatus, totalCount]));
  }

  private startBatch(batch: Batch): void {
    this.batch = batch;
    this.checkedList.clear();
    this.active[1] = batch.status;
    void this.pages.renew();
  }

  /**
   * Leaves the state filter alone; `cancelBatch` clears it as an extra step.
   */
  private endBatch(): void {
    this.batch = undefined;
    this.checkedList.clear();
  }

  private tick({ id }: FaultRepairRecord): void {
    // `delete` returns true if the id was ticked, so a second tap removes the tick, even when the
    // limit is reached.
    if (this.checkedList.delete(id)) return;
    if (this.checkedList.size < mostChecked) this.checkedList.add(id);
    else void this.basePageService.toast({ message: `最多只能勾选${mostChecked}条` });
  }
}
