/*
 * Shows the alarms with counters and filters, and silences one alarm per tap. Two chip groups hold
 * the sound and state filters; counters, filter menu and route all set these groups, and
 * `criteria` merges them into the query. Counts and permission are loaded next to the list by
 * `loadAround`, on entry and on refresh. `silencing` is shared by `silenChange` and
 * `ignoreQuickTap` and blocks taps on the alarms in it.
 */
import { Component, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { ChipGroup } from '@app/components/devices/alarm-events/chip-group';
import { AlarmFilter } from '@app/components/devices/device-filter/alarm-filter';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { StateChip, counterColor } from '@app/kinds/device-kind';
import { LinkageCounts, LinkageQuery } from '@app/services/acousto-optics.service';
import { CommonService } from '@app/services/common.service';
import { Newest } from '@app/services/newest';
import { OverlayService } from '@app/services/overlay.service';
import { AlarmListPage } from '../alarm/alarm-list-page';
import { AlarmView } from '../alarm/alarm-view';

/**
 * Used both as a chip text and in `topTabs`, so a counter can select the chip that has no filter.
 */
const all = '全部';
/** The longest time between two quick taps, in ms. */
const quickTap = 500;

/** Counters above the list. Tapping a counter selects the filters `sound` and `state`. */
const topTabs = [
  { title: '总设备', key: 'deviceTotal', sound: all, state: all },
  { title: '报警启动数', key: 'failDevice', sound: '报警', state: all },
  { title: '离线数', key: 'offLine', sound: all, state: '离线' },
] as const;

/**
 * Maps the choices of the popover to screens. A choice without an entry, such as `filter`, gives
 * undefined and is handled by the page itself.
 */
const screens: Record<string, string | undefined> = {
  add: '/acousto-add',
  delete: '/acousto-unbind',
  edit: '/acousto-edit-list',
};

/** Live list of the acousto-optic alarms. Sounding alarms can be silenced. */
@Component({
  selector: 'app-acousto-device',
  templateUrl: 'acousto-device.page.html',
  styleUrl: '../../../components/devices/device-list/device-row.scss',
  standalone: false,
})
export class AcoustoDevicePage extends AlarmListPage {
  protected override readonly constructorName = 'AcoustoDevicePage';
  protected override readonly loadsOnEntry = true;
  readonly topTabs = topTabs;
  activeTab: (typeof topTabs)[number] = topTabs[0];
  counts?: LinkageCounts;
  mayEdit = false;
  readonly filter = new AlarmFilter();
  readonly isOneEvent = false;
  /** Ids of the alarms that are being silenced. */
  readonly silencing = new Set<number>();

  /**
   * The chip texts must match `sound` in `topTabs`. The counter 报警启动数 selects 报警 here, which
   * filters by `eventTypes: [2]`.
   */
  private readonly sound = new ChipGroup({
    name: '监测状态',
    chips: [{ text: all }, { text: '正常', filter: { eventTypes: [1] } }, { text: '报警', filter: { eventTypes: [2] } }],
  });
  private readonly state = new ChipGroup({
    name: '设备状态',
    chips: [{ text: all }, { text: '在线', filter: { deviceStates: [1] } }, { text: '离线', filter: { deviceStates: [2] } }],
  });
  readonly offered = [this.sound, this.state];
  private readonly sums = new Newest();
  private readonly commonService = inject(CommonService);
  private readonly overlays = inject(OverlayService);
  private readonly navigation = inject(NavController);
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;

  constructor() {
    super();
    // Messages that name no device are about alarms that are offline.
    if (!inject(ActivatedRoute).snapshot.queryParamMap.has('messStr')) return;
    // Set in the constructor, so the filter is in place before the view enters.
    this.state.set([topTabs[2].state]);
  }

  /**
   * Joins the summaries of all filters with slashes. An empty array adds nothing: ['A'], [] and
   * ['离线'] give "A/离线".
   */
  get filterInfo(): string {
    return [this.filter, ...this.offered].flatMap(({ summary }) => summary).join('/');
  }

  override ionViewWillEnter(): void {
    this.takeChange();
    super.ionViewWillEnter();
    this.loadAround();
  }

  override doRefresh(event?: GestureEvent): void {
    super.doRefresh(event);
    this.loadAround();
  }

  /** Clears the selected check point ID, so that only the search text applies. */
  override search(event: Event): void {
    this.filter.pointId.set();
    super.search(event);
  }

  colorOf(tab: (typeof topTabs)[number]): string | undefined {
    return counterColor(this.kind, tab);
  }

  /**
   * Sets both groups each time, so the previous counter leaves nothing behind. Going from 离线数 to
   * 报警启动数 resets the state to 全部.
   */
  chooseTab(tab: (typeof topTabs)[number]): void {
    this.activeTab = tab;
    this.sound.set([tab.sound]);
    this.state.set([tab.state]);
    this.filterRefresh();
    void this.loadSummary();
  }

  setStatus(group: ChipGroup, chip: StateChip): void {
    group.choose(chip);
  }

  /** The filters apply only when the user taps "确定". */
  filterChanged(): void {
    return;
  }

  reset(): void {
    this.filter.reset();
    for (const group of this.offered) group.reset();
  }

  /**
   * Ends with the first counter, which selects 全部 in both groups and reloads the list. `reset`
   * alone changes the filters without loading.
   */
  clearFilters(): void {
    this.reset();
    this.chooseTab(topTabs[0]);
  }

  async showMore(event: Event): Promise<void> {
    const changes = [
      { name: '绑定', eve: 'add' },
      { name: '解绑', eve: 'delete' },
    ];
    // Binding and unbinding are offered only with the edit permission, filtering always.
    const btns = [...(this.mayEdit ? changes : []), { name: '筛选', eve: 'filter' }];
    const choice = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, { btns });
    // A dismissed popover has no choice. The empty key finds no screen, and the branch below then
    // does nothing.
    const screen = screens[choice ?? ''];
    if (screen) void this.navigation.navigateForward(screen);
    else if (choice) this.menu?.open();
  }

  /**
   * Silences an alarm and then guards the row that took its place. With the list [A, B], silencing
   * A can leave B in place 0, and a second quick tap would hit B. If A stays where it was, no row
   * is blocked.
   */
  async silenChange(alarm: AlarmView): Promise<void> {
    const { id } = alarm;
    if (this.silencing.has(id)) return;
    // Noted before the request, because the list may be different afterwards. If the alarm is not
    // listed, -1 finds no row later and nothing is blocked.
    const place = this.list.findIndex((row) => row.id === id);
    this.silencing.add(id);
    await this.silence({ id }, [alarm]);
    this.silencing.delete(id);
    if (this.list[place]?.id !== id) this.ignoreQuickTap(this.list[place]);
  }

  /** Ignores taps on the alarm that has just moved up under the user's finger: a second quick tap is not meant for it. */
  private ignoreQuickTap(next?: AlarmView): void {
    // Leaves an alarm alone that is already being silenced. Otherwise the timer would remove its
    // ID while its own request is still running.
    if (!next || this.silencing.has(next.id)) return;
    this.silencing.add(next.id);
    setTimeout(() => this.silencing.delete(next.id), quickTap);
  }

  /** Loads the counts and the permission, which do not depend on the filters. */
  loadAround(): void {
    void this.loadSummary();
    this.commonService.holds(this.kind.editPermission).subscribe((may) => (this.mayEdit = may));
  }

  /**
   * Reads the list and the counts in parallel and reports success only if both arrived.
   */
  protected override async readAnew(): Promise<boolean> {
    const [areListed, areCounted] = await Promise.all([this.pages.follow(), this.loadSummary()]);
    return areListed && areCounted;
  }

  /**
   * Later parts win over earlier ones with the same key, so the chip groups take precedence over
   * the inherited criteria.
   */
  protected override criteria(): LinkageQuery {
    return { ...super.criteria(), ...this.filter.query, ...this.sound.query, ...this.state.query };
  }

  private async loadSummary(): Promise<boolean> {
    const isCounted = await this.sums.ask(this.service.SummaryCountData(), (counts) => (this.counts = counts));
    // Removes the old counts, so that outdated numbers do not stay above the list.
    if (!isCounted) this.counts = undefined;
    return isCounted;
  }
}
