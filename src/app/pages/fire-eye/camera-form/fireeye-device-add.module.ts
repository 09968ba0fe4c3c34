import { Component, NgModule, OnInit, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PickOneService } from '@app/components/devices/device-form/pick-one.component';
import { DevicesModule } from '@app/components/devices/devices.module';
import { BuildingFloorChoice, BuildingFloorPage } from '@app/components/ui/pickers/building-floor.page';
import { fireEye } from '@app/kinds/fire-eye';
import { screenPage } from '@app/screen';
import { RecordForm } from '@app/services/kept/record-form';
import { OverlayService } from '@app/services/overlay.service';
import { Missing, isMissing } from '@app/services/request/readers';
import { CheckPoint, DeviceQuery, Floor, SystemService } from '@app/services/system.service';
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
    save: (camera) => this.service.bindFireeyeDeviceData({ ...toBinding(camera), channelNo: Number(camera.channelNo) }),
  });
  private readonly systemService = inject(SystemService);
  private readonly overlays = inject(OverlayService);
  private readonly picker = inject(PickOneService);
  private readonly scanner = inject(LabelScan);

  ngOnInit(): void {
    void this.form.open();
  }

  async selectFloor(): Promise<void> {
    const floorsOf = (id: number) => this.systemService.filterLoadFloor(id, fireEye.deviceTypes);
    const inputs = { ...this.place, floorsOf };
    const choice = await this.overlays.modal<BuildingFloorChoice, BuildingFloorPage>(BuildingFloorPage, inputs);
    if (!choice) return;
    const { building, floor } = choice;
    this.form.value = {
      ...this.formItems,
      buildingId: building.id,
      buildingName: building.buildingName,
      buildingFloorId: floor.id,
      floorName: nameOf(floor),
      checkPointQrNo: '',
      checkPointId: null,
    };
  }

  async goSelectPage(): Promise<void> {
    const points = this.findPoints(this.place);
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

  /** Loads each camera with this name, because lists of cameras don't contain the check points. */
  private async isBound({ videoName, checkPointId }: CameraFormItems): Promise<boolean | Missing> {
    const page = await firstValueFrom(this.service.getfireDeviceTableData({ videoName, pageIndex: 1, pageSize: 0 }));
    if (isMissing(page)) return page;
    for (const { id } of page.rows.filter((row) => row.videoName === videoName)) {
      const camera = await firstValueFrom(this.service.getDeviceSingleData({ id }));
      if (isMissing(camera)) return camera;
      if (camera?.checkPointId === checkPointId) return true;
    }
    return false;
  }

  private get place() {
    const { buildingId, buildingFloorId } = this.formItems;
    return { buildingId: buildingId ?? undefined, buildingFloorId: buildingFloorId ?? undefined };
  }

  private findPoints(place: DeviceQuery) {
    const deviceTypes = [...fireEye.deviceTypes];
    return this.systemService.loadNotBoundPoint({ pageIndex: 1, pageSize: 0, deviceTypes, ...buildParams(place) });
  }

  private setPoint({ id, qrNo, buildingId, buildingName, buildingFloorId, buildingFloorName }: CheckPoint): void {
    this.form.value = {
      ...this.formItems,
      buildingId: buildingId ?? null,
      buildingName: buildingName ?? '',
      buildingFloorId: buildingFloorId ?? null,
      floorName: buildingFloorName ?? '',
      checkPointQrNo: qrNo,
      checkPointId: id,
    };
  }
}

const nameOf = ({ floorName, buildingFloorName = '' }: Floor) => floorName || buildingFloorName;

@NgModule({
  declarations: [FireeyeDeviceAddPage],
  imports: [CameraFieldsModule, DevicesModule, screenPage(FireeyeDeviceAddPage)],
})
export class FireeyeDeviceAddPageModule {}
