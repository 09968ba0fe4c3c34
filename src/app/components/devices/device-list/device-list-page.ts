/*
 * Extends the filtered device list with a status chip, counts by status and a menu that depends on
 * the user's permission. The chip is the central state: `setStatus` stores it, `criteria` merges
 * its filter into the list query and `filterInfo` names it. Counts and permission come from their
 * own requests in `loadAround`, which runs on init, on a refresh gesture and in `loadStates`.
 */
import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Subscription } from 'rxjs';
import { prepareCharts } from '@app/components/charts/chart.component';
import { DeviceView } from '@app/components/devices/device-view';
import { Counts, DevicesQuery } from '@app/components/devices/monitored-devices';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { DeviceCounter, StateChip, counterColor } from '@app/kinds/device-kind';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { OverlayService } from '@app/services/overlay.service';
import { FilteredDevicesPage } from './filtered-devices-page';

/**
 * Base class of lists that show the status of all devices of one kind, with counts by status. The menu opens the other screens
 * for these devices.
 */
@Directive()
export abstract class DeviceListPage extends FilteredDevicesPage {
  readonly config = this.kind.devices;
  protected override readonly constructorName = this.config.shownBy.list;
  readonly events = this.kind.events.screen;
  /** If a message without a device id opened this screen, shows the devices that are offline. */
  chip = (inject(ActivatedRoute).snapshot.queryParamMap.has('messStr') && this.chipNamed('离线')) || this.config.chips[0];
  /** Undefined while loading. */
  counts?: Counts;
  /**
   * Stays false until the permission request answers, so until then the menu does not offer
   * unbinding.
   */
  mayEdit = false;

  /**
   * Starts as an empty subscription, so that the first `loadCounts` can unsubscribe without a
   * check.
   */
  private counting = new Subscription();
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);

  override get filterInfo(): string {
    // A chip without a filter adds no name. With the summary ["A"] and the chip "离线", which has a
    // filter, the result is "A/离线".
    return [...this.filter.summary, ...(this.chip.filter ? [this.chip.text] : [])].join('/');
  }

  override ngOnInit(): void {
    super.ngOnInit();
    this.loadAround();
  }

  override ionViewDidEnter(): void {
    super.ionViewDidEnter();
    prepareCharts();
  }

  override doRefresh(event?: GestureEvent): void {
    super.doRefresh(event);
    this.loadAround();
  }

  protected override loadStates(): void {
    this.loadAround();
    void this.pages.refresh();
  }

  setStatus(chip: StateChip): void {
    // Must be set before the refresh, because `criteria` reads the chip when the query is built.
    this.chip = chip;
    this.filterRefresh();
    this.loadCounts();
  }

  /** Returns the filter that a tap on the counter selects, if any. */
  chipOf(counter: DeviceCounter): StateChip | undefined {
    // A counter with its own filter serves as the chip itself. Otherwise the chip is looked up by
    // name, and a counter that names none, or an unknown one, gives undefined.
    return counter.filter ? counter : this.chipNamed(counter.chip);
  }

  colorOf(counter: DeviceCounter): string | undefined {
    return counterColor(this.kind, counter);
  }

  /**
   * Does not call the inherited `reset`, because `setStatus` already requests the list again,
   * along with the counts.
   */
  override reset(): void {
    this.filter.reset();
    this.setStatus(this.config.chips[0]);
  }

  async showMore(event: Event): Promise<void> {
    const { binding, unbinding } = this.config.screens;
    // Users without the edit permission see binding only if the kind is open to all, and never see
    // unbinding. The filter entry is there for everyone.
    const btns = [
      ...(this.mayEdit || this.config.isOpenToAll ? [{ name: '绑定', eve: 'add' }] : []),
      ...(this.mayEdit ? [{ name: '解绑', eve: 'delete' }] : []),
      { name: '筛选', eve: 'filter' },
    ];
    const choice = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, { btns });
    if (choice === 'filter') this.openMenu();
    else if (choice) void this.navigation.navigateForward(choice === 'add' ? binding : unbinding);
  }

  showStandard({ limits }: DeviceView): void {
    void this.basePageService.alert({ header: `${this.config.titles.list}标准`, message: limits, buttons: ['我知道了'] });
  }

  open({ deviceId }: DeviceView): void {
    void this.navigation.navigateForward([this.config.screens.detail, deviceId]);
  }

  protected override criteria(): DevicesQuery {
    // The chip's filter is spread last, so it wins if the inherited criteria contain the same
    // field.
    return { ...super.criteria(), ...this.chip.filter };
  }

  private chipNamed(name?: string): StateChip | undefined {
    return this.config.chips.find(({ text }) => text === name);
  }

  /** Loads the counts and the user's permissions, which don't depend on the filters. */
  protected loadAround(): void {
    this.loadCounts();
    this.commonService.holds(this.kind.editPermission).subscribe((mayEdit) => (this.mayEdit = mayEdit));
  }

  private loadCounts(): void {
    // Drops a request that is still running. Otherwise a slow older reply could overwrite the
    // counts of a newer one.
    this.counting.unsubscribe();
    this.counting = this.devices.count().subscribe((counts) => (this.counts = counts));
  }
}
