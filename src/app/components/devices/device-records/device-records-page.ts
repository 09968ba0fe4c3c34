/*
 * Lists the status records of a single device, narrowed by period, sensor, record status and
 * handling status. The route supplies the device id. The setters store a choice and call
 * `filterRefresh`; `criteria` then turns the stored choices into the query that `fetch` hands to
 * `findRecords`.
 */
import { Directive, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { DeviceRecord } from '@app/components/devices/device-view';
import { DevicesQuery, MonitoredDevices } from '@app/components/devices/monitored-devices';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { StateChip, handlingChips } from '@app/kinds/device-kind';
import { EventPeriod } from '@app/services/alarm-event';
import { Paging } from '@app/services/request/readers';
import { buildParams } from '@app/services/utilities';

/** The two sensors of a double-ended gauge, with their codes in requests. */
const terminals = [
  { text: '系统端', value: 2 },
  { text: '供水端', value: 1 },
];

/** Base class of screens that list the records of one device, newest first. Tapping an abnormal record opens its events. */
@Directive()
export abstract class DeviceRecordsPage extends PagedListPage<DeviceRecord, DevicesQuery> {
  protected readonly devices = inject(MonitoredDevices);
  override scrollConfig = { itemHeight: 0, bottom: '12rem' };
  /**
   * Kinds without record chips get a single chip that has no filter, so `chip` is defined and adds
   * nothing to the query.
   */
  readonly chips: readonly StateChip[] = this.devices.kind.devices.recordChips ?? [{ text: '全部' }];
  chip = this.chips[0];
  period?: EventPeriod;
  readonly handlingChips = this.devices.kind.devices.hasHandlingFilter ? handlingChips : [];
  handlingChip = handlingChips[0];
  /** Code of the selected sensor; -1 for both. */
  terminal = -1;
  /**
   * Has no initializer because it depends on the route, which the constructor reads.
   */
  readonly terminals: typeof terminals;

  private readonly deviceId: number;
  private readonly navigation = inject(NavController);
  private readonly calendar = inject(RangeCalendarService);
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;

  constructor() {
    super();
    const { paramMap, queryParamMap } = inject(ActivatedRoute).snapshot;
    // A missing id becomes 0 and a text that is no number becomes NaN; both are falsy and end up
    // as -1.
    this.deviceId = Number(paramMap.get('id')) || -1;
    // The choice of a sensor is offered only if the route carries a second binding id. Otherwise
    // the list is empty.
    this.terminals = queryParamMap.get('id2') ? terminals : [];
  }

  /** Names of all selected filters. */
  get filterInfo(): string {
    const { period, terminal } = this;
    const dates = period && `${period.createTime}至${period.endTime}`;
    // Searches the constant list above the class, not the field. The value -1 matches no entry, so
    // selecting both sensors adds no name.
    const sensor = terminals.find(({ value }) => value === terminal)?.text;
    const states = [this.chip, this.handlingChip].map((chip) => chip?.filter && chip.text);
    // Removes the parts that are not set. With only terminal 2 selected, the text is "系统端"; with
    // nothing selected, it is empty.
    return [dates, sensor, ...states].filter(Boolean).join('/');
  }

  openMenu(): void {
    this.menu?.open();
  }

  async openCalendar(): Promise<void> {
    const period = await this.calendar.pickPeriod(this.period);
    // Without a picked period, the current one and the list stay as they are.
    if (!period) return;
    this.period = period;
    this.filterRefresh();
  }

  setSensor(terminal: number): void {
    this.terminal = terminal;
    this.filterRefresh();
  }

  setStatus(chip: StateChip): void {
    this.chip = chip;
    this.filterRefresh();
  }

  setHandlingStatus(chip: StateChip): void {
    this.handlingChip = chip;
    this.filterRefresh();
  }

  clearFilters(): void {
    this.handlingChip = this.handlingChips[0];
    this.reset();
  }

  /** Resets all filters except for the handling status. */
  reset(): void {
    this.period = undefined;
    this.terminal = -1;
    this.chip = this.chips[0];
    void this.pages.renew();
  }

  /**
   * The record's own `isOnline` takes precedence; the value in `state` is used only if the record
   * has none.
   */
  goEvent({ id, state, isOnline = state.isOnline, isNormal }: DeviceRecord): void {
    const { devices, events } = this.devices.kind;
    const { byScreen = 'recordId' } = events.opened;
    // The connection is checked first, so an offline record leads to the device list even if it is
    // abnormal too. A normal online record opens nothing. The id travels as a matrix parameter: by
    // default, record 7 adds ";recordId=7" to the events screen.
    if (!isOnline) void this.navigation.navigateForward(devices.screens.list);
    else if (!isNormal) void this.navigation.navigateForward([events.screen, { [byScreen]: id }]);
  }

  protected override loadStates(): void {
    void this.pages.refresh();
  }

  protected fetch(query: DevicesQuery & Paging) {
    return this.devices.findRecords(query);
  }

  protected override criteria(): DevicesQuery {
    const { deviceId, period, terminal } = this;
    const order = { orderCols: ['createTime'], orderDesc: true };
    // Later spreads win on equal fields, so the filters of the chips take precedence over the
    // period and the sensor.
    return {
      ...order,
      ...buildParams({ deviceId, ...period, terminal }),
      ...this.chip.filter,
      ...this.handlingChip.filter,
    };
  }
}
