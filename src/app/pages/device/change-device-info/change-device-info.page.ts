/*
 * Searches check points by text, building and floor, so that the user can pick the one that
 * receives a new label. The label comes from the query parameters and is kept in `oldPoint`; the
 * filters are plain fields that `criteria` turns into a query for the inherited list. Picking a
 * row sends both the label and the row to the registration form.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { queryChanges } from '@app/screen';
import { BasePageService } from '@app/services/base-page.service';
import { CheckPointListRow } from '@app/services/device';
import { CheckPointListQuery, DeviceService } from '@app/services/device.service';
import { isMissing } from '@app/services/request/readers';
import { Building, Floor } from '@app/services/system.service';

/** Search for the check point that gets a new label. */
@Component({
  selector: 'app-change-device-info',
  templateUrl: 'change-device-info.page.html',
  styleUrl: 'change-device-info.page.scss',
  standalone: false,
})
export class ChangeDeviceInfoPage extends PagedListPage<CheckPointListRow, CheckPointListQuery> {
  /** The new label, in spite of the name. */
  oldPoint: { qrNo?: string; id?: string } = {};
  searchVal = '';
  buildingId: number | '' = '';
  buildingFloorId: number | '' = '';
  buildings: Building[] = [];
  floors: Floor[] = [];
  private readonly deviceService = inject(DeviceService);
  protected readonly fetch = this.deviceService.findCheckPointList;
  private readonly navigation = inject(NavController);
  private readonly basePageService = inject(BasePageService);

  constructor() {
    super();
    // Without a `qrNo` the object becomes empty, so an `id` that arrives alone is dropped as well.
    queryChanges(inject(ActivatedRoute)).subscribe(({ qrNo, id }) => (this.oldPoint = qrNo ? { qrNo, id } : {}));
  }

  /** Does not load the list: it stays empty until the user searches. */
  override ngOnInit(): void {
    this.getBuild();
  }

  onSearch(event: Event): void {
    this.searchVal = (event.target as HTMLInputElement).value ?? '';
    // Buildings that could not be loaded are requested again with the next search.
    if (isMissing(this.buildings)) this.getBuild();
    if (this.searchVal) void this.pages.renew();
    else this.pages.clear();
  }

  getFloor(): void {
    const { buildingId } = this;
    // Floors belong to one building. The old choice must go before the list loads, or the query
    // would combine the new building with a floor of the previous one.
    this.floors = [];
    this.buildingFloorId = '';
    this.loadList();
    if (!buildingId) return;
    this.deviceService.findBuildingFloor({ id: buildingId }).subscribe((floors) => {
      // Ignores a late response: if building 3 and then 5 is selected, the floors of 3 no longer
      // match.
      if (buildingId === this.buildingId) this.floors = floors;
    });
  }

  loadList(): void {
    void this.pages.replace();
  }

  toEdit(row: CheckPointListRow): void {
    const { qrNo, id } = row;
    if (!id) return void this.basePageService.toast({ message: '巡查点数据不完整，无法打开', duration: 2000 });
    // Index 0 holds the new label, index 1 the chosen check point.
    const qrNoArr = JSON.stringify([this.oldPoint, { qrNo, id }]);
    const queryParams = { info: JSON.stringify(row), qrNoArr, type: '3', relative: 'home' };
    void this.navigation.navigateForward('/point-register', { queryParams });
  }

  protected override criteria(): CheckPointListQuery {
    const { buildingId, buildingFloorId } = this;
    return { nullQrNo: 0, buildingId, buildingFloorId, pointName: '', qrNoOrName: this.searchVal.trim() };
  }

  private getBuild(): void {
    this.deviceService.findByProjectList().subscribe((buildings) => (this.buildings = buildings));
  }
}
