import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, Subscription, defer, map, of } from 'rxjs';
import { DeviceKind } from '@app/kinds/device-kind';
import { isMissing } from '@app/services/request/readers';
import { CheckPoint, DeviceQuery, SystemService } from '@app/services/system.service';
import { buildParams } from '@app/services/utilities';

/** Value of a field without a selection. */
const all = -1;

interface Option {
  id: number | string;
  text: string;
}

/** One select field of a filter. */
export class PlaceChoice {
  value: number | string = all;
  /** Text of the selected option. Kept while the options are reloaded. */
  text = '';
  options: Option[] = [];
  private loading?: Subscription;
  private asked?: Observable<Option[]>;

  constructor(
    readonly name: string,
    readonly select: () => void,
    readonly heading = name,
    /** Field that must be selected first, to load the options of this one. */
    readonly above?: PlaceChoice,
  ) {}

  /** First option of the field, which clears it. */
  get everything(): Option {
    return { id: all, text: `所有${this.name}` };
  }

  get isChosen(): boolean {
    return this.value !== all;
  }

  get isLoading(): boolean {
    return this.loading?.closed === false;
  }

  set(value: number | string = all, text = ''): void {
    this.value = value;
    this.text = text;
  }

  /** Emits the options. Loads them again if the last request failed. */
  get offered(): Observable<Option[]> {
    return defer(() => (isMissing(this.options) && this.asked) || of(this.options));
  }

  retry(): void {
    if (isMissing(this.options)) this.loading = this.asked?.subscribe();
  }

  /** Loads the options. Ignores the response to an earlier request. */
  offer<T>(rows: Observable<T[]>, optionOf: (row: T) => Option, then?: (rows: T[]) => void): void {
    this.loading?.unsubscribe();
    this.options = [];
    this.asked = rows.pipe(
      map((found) => {
        const ids = new Set<Option['id']>();
        // Several check points may have the same name. Selecting it finds all of them, so it is listed once.
        this.options = found.map(optionOf).filter(({ id }) => !ids.has(id) && ids.add(id));
        then?.(found);
        return this.options;
      }),
    );
    this.loading = this.asked.subscribe();
  }
}

/** Base class of filters with several select fields. Screens add `query` to the requests for their list. */
export abstract class PlaceFilter {
  abstract readonly groups: { name: string; choices: PlaceChoice[] }[];
  private readonly destroyed = inject(DestroyRef);

  /** Loads the missing options. Called when the filter menu opens. */
  abstract open(): void;

  /** Request fields for the selected options. */
  abstract get query(): object;

  get choices(): PlaceChoice[] {
    return this.groups.flatMap(({ choices }) => choices);
  }

  /** Texts of the selected options. */
  get summary(): string[] {
    return this.choices.map(({ text }) => text).filter(Boolean);
  }

  /** Selects an option and clears all fields below, because their options depend on it. */
  choose(choice: PlaceChoice, value: number | string): void {
    choice.set(value, choice.options.find(({ id }) => id === value)?.text);
    for (const below of this.choices.slice(this.choices.indexOf(choice) + 1)) below.set();
    choice.select();
  }

  /** Clears all fields, and keeps their options. */
  reset(): void {
    for (const choice of this.choices) choice.set();
  }

  protected whileShown<T>(rows: Observable<T>): Observable<T> {
    return rows.pipe(takeUntilDestroyed(this.destroyed));
  }
}

/** Request fields that select the kind of device. The backend expects different ones for places and for devices. */
export interface FilteredKinds {
  places: DeviceQuery;
  devices: DeviceQuery;
}

export function filteredKinds(kind: Pick<DeviceKind, 'deviceTypes' | 'sendsSingleType'>): FilteredKinds {
  const { deviceTypes, sendsSingleType } = kind;
  const several = { deviceTypes: [...deviceTypes] };
  const alone = { deviceType: deviceTypes[0] };
  return { places: deviceTypes.length === 1 ? alone : several, devices: sendsSingleType ? alone : several };
}

/** Filters devices by building, floor, check point and device type. */
export class DeviceFilter extends PlaceFilter {
  readonly building = new PlaceChoice('建筑', () => this.selectBuilding(), '建筑物');
  readonly floor = new PlaceChoice('楼层', () => this.loadCheckPoints(), '楼层', this.building);
  readonly point = new PlaceChoice('巡查点', () => this.selectPoint());
  readonly pointId = new PlaceChoice('巡查点ID', () => this.loadDevicesType(), '巡查点ID', this.point);
  readonly type = new PlaceChoice('设备', () => this.loadDevices());
  readonly device = new PlaceChoice('设备ID', () => undefined, '设备ID', this.type);
  readonly groups = [
    { name: '建筑', choices: [this.building, this.floor] },
    { name: '巡查点', choices: [this.point, this.pointId] },
    { name: '设备', choices: [this.type, this.device] },
  ];

  private checkPoints: CheckPoint[] = [];
  private readonly systemService = inject(SystemService);

  constructor(private readonly kinds: FilteredKinds) {
    super();
  }

  get query() {
    return buildParams({
      buildingId: this.building.value as number,
      buildingFloorId: this.floor.value as number,
      pointName: this.point.value as string,
      checkPointId: this.pointId.value as number,
      deviceTypeId: this.type.value as number,
      deviceId: this.device.value as number,
    });
  }

  open(): void {
    if (!this.building.options.length)
      this.building.offer(this.whileShown(this.systemService.loadBuildings()), ({ id, buildingName }) => ({
        id,
        text: buildingName,
      }));
    if (!this.point.options.length) this.loadCheckPoints();
    for (const choice of this.choices) choice.retry();
  }

  private selectBuilding(): void {
    const floors = this.systemService.loadFloors(this.building.isChosen ? (this.building.value as number) : undefined);
    this.floor.offer(this.whileShown(floors), ({ id, floorName }) => ({ id, text: floorName }));
    this.loadCheckPoints();
  }

  /** If only one check point has the selected name, its id is selected, too. */
  private selectPoint(): void {
    const named = this.checkPoints.filter(({ pointName }) => pointName === this.point.value);
    this.pointId.options = named.map(({ id, qrNo }) => ({ id, text: qrNo }));
    if (named.length === 1) this.pointId.set(named[0].id, named[0].qrNo);
    this.loadDevicesType();
  }

  private loadCheckPoints(): void {
    const { buildingId, buildingFloorId } = this.query;
    const points = this.systemService.findCheckPointList({
      ...this.kinds.places,
      ...buildParams({ buildingId, buildingFloorId }),
    });
    this.point.offer(
      this.whileShown(points),
      ({ pointName }) => ({ id: pointName, text: pointName }),
      (found) => {
        this.checkPoints = found;
        this.loadDevicesType();
      },
    );
  }

  private loadDevicesType(): void {
    const { deviceTypeId: _type, deviceId: _device, ...place } = this.query;
    const types = this.systemService.findDeviceTypeByCheckPoint({ pageIndex: 1, pageSize: 0, ...this.kinds.places, ...place });
    this.type.offer(this.whileShown(types), ({ id, deviceSysName }) => ({ id, text: deviceSysName }));
  }

  private loadDevices(): void {
    const { deviceTypeId } = this.query;
    const devices = this.systemService.loadWatergageDevices({ ...this.kinds.devices, ...buildParams({ deviceTypeId }) });
    this.device.offer(this.whileShown(devices), ({ id, qrNo }) => ({ id, text: qrNo }));
  }
}
