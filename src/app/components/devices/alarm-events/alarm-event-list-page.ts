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
 * The events of one kind through a range of days: counted in charts, listed, and handled one by one or together. What is
 * special about a kind is said by its record and by the `AlarmEvents` that the screen provides.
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
  /** The events could not be counted. */
  isUncounted = false;
  /** For a kind whose events are counted day by day, in place of what they turned out to be. */
  dayBars?: ChartOption | Missing;
  eventData?: ExceptionTypeCount[][];
  readonly isMissing = isMissing;

  /** The one event or device whose events are wanted, of all time: a message or another screen opened the list for it. */
  protected readonly wanted = this.findWanted();
  /** There is nothing to search or to choose by place. */
  readonly isOneEvent: boolean = 'id' in this.wanted;
  readonly title: string = '告警事件';
  /** Above the rows. */
  readonly heading: string = '事件列表';
  /** The filters are opened beside that heading, not at the top of the screen. */
  readonly filtersAtHeading: boolean = false;
  /** Of a screen that somebody watches. */
  readonly live?: LiveConnection;

  protected readonly navigation = inject(NavController);
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;
  protected counting = new Subscription();

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => this.counting.unsubscribe());
  }

  /** How many events there are, whatever page of them is shown; nothing while that is not known. */
  get eventTotal(): number | undefined {
    return this.dataLoaded ? this.totalCount : undefined;
  }

  /** All filters that are in force, in words. */
  get filterInfo(): string {
    return [...(this.filter?.summary ?? []), ...this.offered.flatMap(({ summary }) => summary)].join('/');
  }

  /** Charts and counts are those of a period, and would tell of other events: they are left out. */
  get isForAllTime(): boolean {
    return Object.keys(this.wanted).length > 0;
  }

  /** The filters that make sense beside what is chosen of the others. */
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

  /** Asks for what got lost, and leaves alone what the user has chosen: this may come by itself, with the network. */
  retry(): void {
    this.loadChartData();
    if (this.pages.trouble) void this.pages.retry();
  }

  openMenu(): void {
    this.menu?.open();
  }

  changePeriod(period: EventPeriod): void {
    this.period = period;
    // Should the new counts get lost, the old ones must not pass for them.
    this.ring = undefined;
    this.eventData = undefined;
    this.loadChartData();
    this.filterRefresh();
  }

  /** One end of the period changed: this begins anew. */
  refreshChart(period: EventPeriod): void {
    this.batch.cancel();
    this.changePeriod(period);
  }

  setStatus(group: ChipGroup, chip: StateChip): void {
    group.choose(chip);
    if (group.isApart) this.filterRefresh();
    else this.filterChanged();
  }

  /** Holds at once, or from the user's word on. */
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

  /** The user is done with the filters. */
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
    const slices = types.map(({ name, key, color }) => ({ name, color, value: counts[key] }));
    const centre = { text: '总告警', value: total ? counts[total] : undefined };
    this.ring = ringOption({ name: '告警事件', slices, centre, radius: [32, 60], startAngle, hasLegend: true });
  }

  protected fetch(query: EventQuery & Paging) {
    return this.events.find(query);
  }

  protected override criteria(): EventQuery {
    return { orderCols: ['createTime'], orderDesc: true, ...this.choices() };
  }

  /** What the list is narrowed down to. */
  protected choices(): EventQuery {
    return {
      ...(this.isForAllTime ? this.wanted : this.period),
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
    // The services name that field differently.
    const isComplete = fields.some((field) => field.startsWith('handleStatus'));
    const handling = { ...handlingFilter, chips: handlingChips };
    return [...filters, ...(isComplete ? [] : [handling])].map((filter) => new ChipGroup(filter));
  }

  private findWanted(): EventQuery {
    const { paramMap, queryParamMap } = inject(ActivatedRoute).snapshot;
    const { byMessage, byScreen = 'recordId' } = this.kind.events.opened;
    const told = queryParamMap.get('recordId');
    if (told) return { [byMessage]: told };
    const given = Number(paramMap.get(byScreen));
    return given > 0 ? { [byScreen]: given } : {};
  }
}
