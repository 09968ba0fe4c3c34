import { Component, NgModule, OnInit, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PickOneService } from '@app/components/devices/device-form/pick-one.component';
import { DevicesModule } from '@app/components/devices/devices.module';
import { BuildingFloorChoice, BuildingFloorPage } from '@app/components/ui/pickers/building-floor.page';
import { fireEye } from '@app/kinds/fire-eye';
import { screenPage } from '@app/screen';
import { RecordForm } from '@app/services/kept/record-form';
import { OverlayService } from '@app/services/overlay.service';
import { Missing, hasRow } from '@app/services/request/readers';
import { CheckPoint, Floor, SystemService } from '@app/services/system.service';
import { buildParams } from '@app/services/utilities';
import { CameraFieldsModule } from './camera-fields.component';
import { CameraForm, CameraFormItems, emptyForm, toBinding, verifData } from './camera-form';

@Component({
  selector: 'app-fireeye-device-add',
  templateUrl: 'fireeye-device-add.page.html',
  providers: [LabelScan],
  standalone: false,
})
export class FireeyeDeviceAddPage extends CameraForm implements OnInit {
  override readonly form = new RecordForm<CameraFormItems>('cameraBinding', {
    empty: emptyForm,
    findProblem: verifData,
    save: (camera) => this.service.bindFireeyeDeviceData(toBinding(camera)),
  });
  private readonly systemService = inject(SystemService);
  private readonly overlays = inject(OverlayService);
  private readonly picker = inject(PickOneService);
  private readonly scanner = inject(LabelScan);

  ngOnInit(): void {
    void this.form.open();
  }

  async selectFloor(): Promise<void> {
    const { buildingId, buildingFloorId } = this.formItems;
    const floorsOf = (id: number) => this.systemService.filterLoadFloor(id, fireEye.deviceTypes);
    const inputs = { buildingId, buildingFloorId, floorsOf };
    const choice = await this.overlays.modal<BuildingFloorChoice, BuildingFloorPage>(BuildingFloorPage, inputs);
    if (!choice) return;
    const { building, floor } = choice;
    Object.assign(this.formItems, {
      buildingId: building.id,
      buildingName: building.buildingName,
      buildingFloorId: floor.id,
      floorName: nameOf(floor),
      checkPointQrNo: '',
      checkPointId: undefined,
    });
  }

  async goSelectPage(): Promise<void> {
    const { buildingId, buildingFloorId } = this.formItems;
    const points = this.findPoints({ buildingId, buildingFloorId });
    const point = await this.picker.pick('巡查点ID', points, ({ qrNo, pointName = '' }) => `${qrNo}（${pointName}）`);
    if (point) this.setPoint(point);
  }

  goScanPage(): void {
    this.scanner.readPoint(this.findPoints({}), (point) => this.setPoint(point));
  }

  submitForm(isLast: boolean): Promise<void> {
    const order = { done: '操作成功', arrived: (camera: CameraFormItems) => this.isBound(camera) };
    return this.form.submit(order, isLast ? {} : { leave: () => void this.form.reset() });
  }

  private isBound({ videoName, checkPointId }: CameraFormItems): Observable<boolean | Missing> {
    const cameras = this.service.getfireDeviceTableData({ videoName, pageIndex: 1, pageSize: 0 });
    return cameras.pipe(map((page) => hasRow(page, (camera) => camera.checkPointId === checkPointId)));
  }

  private findPoints(place: Partial<Pick<CameraFormItems, 'buildingId' | 'buildingFloorId'>>) {
    const deviceTypes = [...fireEye.deviceTypes];
    return this.systemService.loadNotBoundPoint({ pageIndex: 1, pageSize: 0, deviceTypes, ...buildParams(place) });
  }

  private setPoint({ id, qrNo, buildingId, buildingName, buildingFloorId, buildingFloorName }: CheckPoint): void {
    const place = { buildingId, buildingName, buildingFloorId, floorName: buildingFloorName };
    Object.assign(this.formItems, { ...place, checkPointQrNo: qrNo, checkPointId: id });
  }
}

const nameOf = ({ floorName, buildingFloorName = '' }: Floor) => floorName || buildingFloorName;

@NgModule({
  declarations: [FireeyeDeviceAddPage],
  imports: [CameraFieldsModule, DevicesModule, screenPage(FireeyeDeviceAddPage)],
})
export class FireeyeDeviceAddPageModule {}
