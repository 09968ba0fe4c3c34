/*
 * Shows the devices and the check points of a building or project as two lists on one screen,
 * together with figures and a filter modal. `tabs` holds one `RegistryTab` per list, with its own
 * filters, search text, pages and scroll position; `tab` is the one on display, and search,
 * filters and figures act on it. `loadScope` fetches the figures and filter options separately
 * from the lists and collects failures in `isLost`. Both lists start to load in `ngOnInit`, so
 * switching only exchanges the tab.
 */
import { ChangeDetectorRef, Component, DOCUMENT, DestroyRef, OnInit, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent, NavController, ViewDidEnter } from '@ionic/angular';
import { ScrollConfig } from '@app/components/lists/scroll-total/scroll-config';
import { CommonService } from '@app/services/common.service';
import {
  BuildingDetails,
  CheckPointAndDeviceReport,
  CheckPointListRow,
  DeviceRow,
  DeviceSysTreeRow,
  ProjectStatistics,
  RegistryStatus,
} from '@app/services/device';
import { CheckPointListQuery, DeviceListQuery, DeviceService } from '@app/services/device.service';
import { OverlayService } from '@app/services/overlay.service';
import { isMissing } from '@app/services/request/readers';
import { deviceSide, pointSide } from '../registry-side';
import { DeviceFilterPage, FilterChoice, FilterGroup, FilterItem } from './device-filter.page';
import { RegistryTab } from './registry-tab';

type Building = BuildingDetails['building'];

/** Check points and devices of a building or of the whole project. */
@Component({
  selector: 'app-device-details',
  templateUrl: 'device-details.page.html',
  styleUrl: 'device-details.page.scss',
  standalone: false,
})
export class DeviceDetailsPage implements OnInit, ViewDidEnter {
  private readonly deviceService = inject(DeviceService);
  private readonly commonService = inject(CommonService);
  private readonly overlays = inject(OverlayService);
  private readonly navigation = inject(NavController);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly params = inject(ActivatedRoute).snapshot.queryParams;

  readonly projectName = this.commonService.projectName;
  /** Undefined if the screen shows the whole project. */
  readonly buildingId = Number(this.params['type']) === 1 ? (this.params['id'] as string) : undefined;
  readonly title = this.buildingId ? (this.params['name'] as string) : this.projectName;
  /** Undefined while loading. */
  report?: Partial<CheckPointAndDeviceReport>;
  building: Building = { height: 0, acreage: 0, address: '-' };
  project: Partial<ProjectStatistics> = {};
  /** Whether some of the figures or details could not be loaded. */
  isLost = false;
  /**
   * The height stays 0 until `ionViewDidEnter` supplies the real one together with the scroll
   * container.
   */
  scrollConfig: ScrollConfig = { itemHeight: 0 };

  readonly devices = new RegistryTab<DeviceRow, DeviceListQuery>({
    side: deviceSide,
    kinds: [
      { name: '设备名称', eve: 'deviceName', field: 'deviceName' },
      { name: '设备ID', eve: 'qrNo', field: 'qrNo' },
    ],
    load: this.deviceService.getFindDeviceList,
    common: { buildingId: this.buildingId ?? null },
  });
  readonly points = new RegistryTab<CheckPointListRow, CheckPointListQuery>({
    side: pointSide,
    kinds: [
      { name: '巡查点名称', eve: 'pointName', field: 'pointName' },
      { name: '巡查点ID', eve: 'qrNo', field: 'qrNo' },
    ],
    load: this.deviceService.findCheckPointList,
    common: { buildingId: this.buildingId ?? null, nullQrNo: 0 },
  });
  /**
   * `changeActive` takes an index into this order: 0 for devices, 1 for check points.
   */
  readonly tabs = [this.devices, this.points] as const;
  tab: (typeof this.tabs)[number] = this.devices;

  /** In pixels. Rows scale with the width of the screen. */
  private readonly rowHeight = (11.35 * inject(DOCUMENT).documentElement.clientWidth) / 32;
  /** Undefined while loading, like `floorSources`. */
  private deviceSystems?: FilterItem[];
  /**
   * A single building can be offered at once, still without `children`. The modal loads its floors
   * on expansion unless `loadBuilding` has supplied them by then.
   */
  private floorSources?: FilterItem[] = this.buildingId ? [{ id: this.buildingId, buildingName: this.title }] : undefined;
  @ViewChild(IonContent) private readonly content?: IonContent;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.tabs.forEach(({ pages }) => pages.stop()));
  }

  get figures(): { name: string; count: number | string; status?: RegistryStatus }[] {
    const { noun, normal, total, exception } = this.tab.source.side;
    // A count of 0 is kept; '-' stands for a figure that is missing, for example while the report
    // loads.
    const countOf = (field: keyof CheckPointAndDeviceReport) => this.report?.[field] ?? '-';
    return [
      { name: `正常${noun}`, count: countOf(normal), status: 1 },
      { name: `总${noun}`, count: countOf(total) },
      { name: `异常${noun}`, count: countOf(exception), status: 2 },
    ];
  }

  get address(): string {
    // With a `lat`, `address` is shown alone; otherwise the parts are joined, so 'A', 'B', no
    // district and 'C' give 'ABC'. Before the details load, this yields the initial '-'.
    const { lat, province = '', city = '', district = '', address = '' } = this.building;
    return lat ? address : province + city + district + address;
  }

  ngOnInit(): void {
    this.loadScope();
    // After an error, the figures are loaded again as soon as a list loads.
    for (const { pages } of this.tabs) pages.settled.subscribe(() => this.isLost && !pages.trouble && this.loadScope());
    // The lists start after the subscriptions to `settled`, so that even their first result can
    // trigger the retry.
    void this.points.pages.reload();
    void this.devices.pages.reload();
  }

  ionViewDidEnter(): void {
    // The view child is available by now. A screen 400 pixels wide gives rows of 11.35 * 400 / 32
    // = 141.875 pixels.
    this.scrollConfig = { itemHeight: this.rowHeight, content: this.content };
  }

  /** Switches to another list, and restores its scroll position. */
  async changeActive(index: number): Promise<void> {
    // Both lists share one scroll element, so the old position must be read before the tab
    // changes.
    const scroller = await this.content?.getScrollElement();
    this.tab.scrolledTo = scroller?.scrollTop ?? 0;
    this.tab = this.tabs[index];
    // Renders the other list first: the browser limits `scrollTop` to the height of the content,
    // so a position set on a shorter list would be cut off.
    this.changes.detectChanges();
    if (scroller) scroller.scrollTop = this.tab.scrolledTo;
  }

  /**
   * The status applies to the visible tab; the other list keeps its own. Without an argument the
   * field is reset to undefined.
   */
  filterList(status?: RegistryStatus): void {
    this.tab.deviceStatus = status;
    this.refreshData();
  }

  refreshData(): void {
    void this.tab.pages.renew('filter');
  }

  searchText(event: Event): void {
    this.tab.search((event.target as HTMLInputElement).value ?? '');
  }

  async presentModal(): Promise<void> {
    const { tab } = this;
    const inputs = { data: this.filterGroups(), load: () => this.loadScope() };
    const choice = await this.overlays.modal<FilterChoice, DeviceFilterPage>(DeviceFilterPage, inputs);
    if (choice?.type !== 'submit') return;
    // The choice is keyed by `deviceTypeIds` and `buildingFloorIds`, which are also the names of
    // the tab's fields, so it can be copied as it is.
    Object.assign(tab, choice.data);
    this.refreshData();
  }

  toDetails(checkPointId?: number): void {
    void this.navigation.navigateForward(['/patrol-record', 0, checkPointId, 0, 0]);
  }

  /** Loads the figures of the building or project, and the options of the filters. */
  loadScope(): void {
    // Cleared before the requests start. Their responses arrive in any order and use `||=`, so a
    // later success does not hide an earlier failure.
    this.isLost = false;
    const { buildingId } = this;
    this.deviceService.findCheckPoint(buildingId ? { buildingId } : {}).subscribe((report) => {
      // An empty reply keeps the figures that are already there, but counts as a loss.
      this.report = report ?? this.report;
      this.isLost ||= !report;
    });
    if (buildingId) this.loadBuilding(buildingId);
    else this.loadProject();
    this.deviceService.findDeviceSysTree().subscribe((rows) => {
      this.deviceSystems = systemsOf(rows);
      this.isLost ||= isMissing(rows);
    });
  }

  private loadBuilding(id: string): void {
    this.deviceService.getBuildDetails({ id }).subscribe((details) => {
      const isKnown = !isMissing(details) && !!details?.building;
      this.isLost ||= !isKnown;
      if (!isKnown) return;
      // Drops empty values so that they do not replace the defaults: { height: 30, address: '' }
      // sets the height to 30 and leaves the address as '-'.
      const known = Object.entries(details.building).filter(([, value]) => value);
      this.building = { ...this.building, ...(Object.fromEntries(known) as Building) };
      // With `children` set, the modal expands the building without another request.
      this.floorSources = [{ id, buildingName: this.title, children: details.buildingFloors }];
    });
  }

  private loadProject(): void {
    this.deviceService.findByProjectList().subscribe((buildings) => {
      this.floorSources = buildings;
      this.isLost ||= isMissing(buildings);
    });
    this.deviceService.findProjectStatistics().subscribe((project) => {
      this.project = project ?? this.project;
      this.isLost ||= !project;
    });
  }

  private filterGroups(): FilterGroup[] {
    // The groups are new objects, and the modal replaces the id arrays instead of changing them.
    // The tab therefore keeps its selection if the user closes the modal without submitting.
    const { deviceTypeIds, buildingFloorIds } = this.tab;
    return [
      {
        name: '所有设备',
        key: 'deviceTypeIds',
        // A function instead of the array itself, so that an open modal sees options that arrive
        // later or are loaded again.
        list: () => this.deviceSystems,
        parentName: 'deviceSysName',
        child: 'children',
        childName: 'deviceSysName',
        deviceTypeIds,
      },
      {
        name: '所有楼层',
        key: 'buildingFloorIds',
        list: () => this.floorSources,
        parentName: 'buildingName',
        child: 'children',
        childName: 'floorName',
        buildingFloorIds,
      },
    ];
  }
}

/**
 * Turns the flat rows into groups with one level of children. Row 1 without a parent and row 2
 * with parent 1 give group 1 with child 2; a row 3 with parent 2 appears nowhere.
 */
function systemsOf(rows: DeviceSysTreeRow[]): FilterItem[] {
  const systems = rows.filter(({ parentId }) => !parentId);
  return systems.map((system) => ({ ...system, children: rows.filter(({ parentId }) => parentId === system.id) }));
}
