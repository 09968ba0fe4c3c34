import { DestroyRef, Directive, OnInit, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { Subscription } from 'rxjs';
import { ChartOption } from '@app/components/charts/chart.component';
import { ringOption } from '@app/components/charts/ring';
import { DeviceFilter, PlaceFilter, filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { StateChip, handlingChips, handlingFilter } from '@app/kinds/device-kind';
import { AlarmEvent, EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import { LiveConnection } from '@app/services/live-connection';
import { monthToDate } from '@app/services/period';
import { Missing, Page, Paging, isMissing } from '@app/services/request/readers';
import { AlarmEvents, EventCounts } from './alarm-events';
import { ChipGroup } from './chip-group';
import { EventBatch } from './event-batch';

/**
 * Event list of one kind of device, with charts of a period. Users handle events one by one or several together. The module of
 * the screen provides the `AlarmEvents` of the kind.
 */
@Directive()
export class AlarmEventListBase<E extends AlarmEvent = AlarmEvent> extends PagedListPage<E, EventQuery> implements OnInit {
  readonly events = inject(AlarmEvents) as AlarmEvents<E>;
  readonly kind = this.events.kind;
  protected override readonly constructorName = this.kind.handling.lists;
  override scrollConfig = { itemHeight: 0, bottom: '12rem' };
  readonly batch = new EventBatch<E>(this.kind.handling);
  readonly filter = this.makeFilter();
  readonly groups = this.makeGroups();
  searchKind = this.kind.searches[0];
  period = monthToDate();
  ring?: ChartOption;
  /** Whether loading the event counts failed. */
  isUncounted = false;
  /** Chart of daily counts. Only for some kinds, which show it instead of the causes in `eventData`. */
  dayBars?: ChartOption | Missing;
  eventData?: ExceptionTypeCount[][];
  readonly isMissing = isMissing;

  /** Request field for the event or device that a message or another screen opened the list for. Empty for the normal list. */
  protected readonly openedFor = this.findOpenedFor();
  /** Whether the list shows a single event, so that it needs no search and no filters. */
  readonly isOneEvent: boolean = 'id' in this.openedFor;
  readonly title: string = '告警事件';
  /** Heading above the events. */
  readonly heading: string = '事件列表';
  /** Whether the filter button is next to `heading` instead of at the top of the screen. */
  readonly filtersAtHeading: boolean = false;
  /** Connection for live updates, on live screens. */
  readonly live?: LiveConnection;

  protected readonly navigation = inject(NavController);
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;
  protected counting = new Subscription();

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => this.counting.unsubscribe());
  }

  /** Total number of events on all pages. Undefined while loading, and if it is unknown. */
  get eventTotal(): number | undefined {
    return this.dataLoaded && this.totalCount < Infinity ? this.totalCount : undefined;
  }

  /** Names of all selected filters. */
  get filterInfo(): string {
    return [...(this.filter?.summary ?? []), ...this.offered.flatMap(({ summary }) => summary)].join('/');
  }

  /** Whether the list was opened for an event or device. Then it has no period, and therefore no charts. */
  get isForAllTime(): boolean {
    return Object.keys(this.openedFor).length > 0;
  }

  /** Filters that are currently shown. Some depend on a selection in another filter. */
  get offered(): ChipGroup[] {
    const isChosen = (name: string) => this.groups.some((group) => group.has({ text: name }));
    return this.groups.filter(({ onlyWith, chips }) => chips.length && (!onlyWith || isChosen(onlyWith)));
  }

  override ngOnInit(): void {
    super.ngOnInit();
    this.loadChartData();
  }

  override doRefresh(event?: GestureEvent): void {
    this.batch.cancel();
    super.doRefresh(event);
    this.loadChartData();
  }

  protected override loadStates(): void {
    this.loadChartData();
    void this.pages.refresh();
  }

  /**
   * Repeats failed requests. Keeps the selection, because this is also called automatically when the network is back.
   */
  retry(): void {
    this.loadChartData();
    if (this.pages.trouble) void this.pages.retry();
  }

  openMenu(): void {
    this.menu?.open();
  }

  changePeriod(period: EventPeriod): void {
    this.period = period;
    // If loading the new counts fails, the old ones must not stay visible.
    this.ring = undefined;
    this.eventData = undefined;
    this.loadChartData();
    this.filterRefresh();
  }

  /** Called when the user changes only the start or end of the period. Also cancels the selection of events. */
  refreshChart(period: EventPeriod): void {
    this.batch.cancel();
    this.changePeriod(period);
  }

  setStatus(group: ChipGroup, chip: StateChip): void {
    group.choose(chip);
    if (group.isApart) this.filterRefresh();
    else this.filterChanged();
  }

  /** Reloads the list when a filter changes. For some kinds, only `filterDone` does so. */
  filterChanged(): void {
    if (!this.kind.events.appliesLater) this.filterRefresh();
  }

  reset(): void {
    this.filter?.reset();
    for (const group of this.groups) if (!group.isApart) group.reset();
    this.filterChanged();
  }

  clearFilters(): void {
    for (const group of this.groups) group.reset();
    this.reset();
    this.filterDone();
  }

  /** Called when the user confirms the filters. */
  filterDone(): void {
    if (this.kind.events.appliesLater) this.filterRefresh();
  }

  choose(event: E): void {
    if (this.batch.processing) this.batch.selection.toggle(event);
    else this.goHandlingPage(event);
  }

  protected goHandlingPage(event: E): void {
    const { page, ownId } = this.kind.handling;
    const { id, deviceId, faultEventType } = event;
    const own = (event as unknown as Record<string, unknown>)[ownId];
    void this.navigation.navigateForward([`/${page}`, { id, deviceId, faultEventType, [ownId]: own }]);
  }

  protected loadChartData(): void {
    this.counting.unsubscribe();
    if (this.isForAllTime) return;
    this.counting = new Subscription();
    this.counting.add(this.loadEventData());
    this.counting.add(this.loadPieChartData());
  }

  protected loadEventData(): Subscription {
    return this.events.countCauses(this.period).subscribe((causes) => (this.eventData = causes));
  }

  protected loadPieChartData(): Subscription {
    this.isUncounted = false;
    return this.events.count(this.period).subscribe((counts) => {
      this.isUncounted = !counts;
      if (counts) this.initChart(counts);
    });
  }

  protected initChart(counts: EventCounts): void {
    const { types, total, startAngle } = this.kind.events;
    const slices = types.map(({ name, key, color }) => ({ name, color, value: counts[key] ?? 0 }));
    const centre = { text: '总告警', value: total ? counts[total] : undefined };
    this.ring = ringOption({ name: '告警事件', slices, centre, radius: [32, 60], startAngle, hasLegend: true });
  }

  protected fetch(query: EventQuery & Paging) {
    return this.events.find(query);
  }

  protected override criteria(): EventQuery {
    return { orderCols: ['createTime'], orderDesc: true, ...this.choices() };
  }

  /** Returns the request fields for the period, the search text and the filters. */
  protected choices(): EventQuery {
    return {
      ...(this.isForAllTime ? this.openedFor : this.period),
      ...(this.query && { [this.searchKind.field]: this.query }),
      ...this.filter?.query,
      ...Object.assign({}, ...this.offered.map(({ query }) => query)),
    };
  }

  protected override taken({ rows }: Page<E>, _pageIndex: number): void {
    this.batch.selection.renew(rows);
  }

  protected makeFilter(): PlaceFilter | undefined {
    return this.kind.events.hasPlaces ? new DeviceFilter(filteredKinds(this.kind)) : undefined;
  }

  protected makeGroups(): ChipGroup[] {
    const { filters } = this.kind.events;
    const fields = filters.flatMap(({ chips }) => chips.flatMap(({ filter = {} }) => Object.keys(filter)));
    // Depending on the kind of device, the request field is named `handleStatus` or `handleStatuss`.
    const isComplete = fields.some((field) => field.startsWith('handleStatus'));
    const handling = { ...handlingFilter, chips: handlingChips };
    return [...filters, ...(isComplete ? [] : [handling])].map((filter) => new ChipGroup(filter));
  }

  private findOpenedFor(): EventQuery {
    const { paramMap, queryParamMap } = inject(ActivatedRoute).snapshot;
    const { byMessage, byScreen = 'recordId' } = this.kind.events.opened;
    const recordId = queryParamMap.get('recordId');
    if (recordId) return { [byMessage]: recordId };
    const id = Number(paramMap.get(byScreen));
    return id > 0 ? { [byScreen]: id } : {};
  }
}
