/*
 * Collects a place, a check point, a device and the alarm's own values, and sends them as one new
 * binding. The choices narrow each other: the place limits the check points, and the check point
 * fixes the place and limits the devices. `setPoint` keeps them consistent, so user choices of a
 * place or point go through it. `RecordForm` reads and restores the fields, asks for problems, and
 * calls back to save or to find out whether a binding arrived.
 */
import { Component, OnInit, inject } from '@angular/core';
import { ViewWillEnter } from '@ionic/angular';
import { Observable, map } from 'rxjs';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PickOneService } from '@app/components/devices/device-form/pick-one.component';
import { SensorInput } from '@app/components/devices/sensor-fields/sensor-input';
import { BuildingFloorChoice, BuildingFloorPage } from '@app/components/ui/pickers/building-floor.page';
import { acoustoOptic } from '@app/kinds/acousto-optic';
import { AcoustoOpticsService } from '@app/services/acousto-optics.service';
import { BasePageService } from '@app/services/base-page.service';
import { RecordForm } from '@app/services/kept/record-form';
import { OverlayService } from '@app/services/overlay.service';
import { Missing, hasRow, isMissing } from '@app/services/request/readers';
import { ScanType } from '@app/services/scanned-code';
import { CheckPoint, Device, SystemDeviceType, SystemService } from '@app/services/system.service';
import { buildParams } from '@app/services/utilities';
import { AlarmForm, AlarmValues } from '../alarm-form/alarm-form';

/** Building and floor of the alarm, as far as they are selected. */
interface Place {
  buildingId?: number;
  buildingName?: string;
  buildingFloorId?: number;
  floorName?: string;
}

interface AlarmBinding {
  place: Place;
  checkPoint?: CheckPoint;
  device?: Device;
  alarm: AlarmValues;
}

/** Form that binds an alarm to a device, and links the devices that trigger it. */
@Component({
  selector: 'app-acousto-add',
  templateUrl: 'acousto-add.page.html',
  providers: [LabelScan],
  standalone: false,
})
export class AcoustoAddPage implements OnInit, ViewWillEnter {
  readonly form = new AlarmForm();
  place: Place = {};
  checkPoint?: CheckPoint;
  device?: Device;
  /**
   * Not part of the recorded fields. It is loaded each time the view enters, and submitting needs
   * it.
   */
  deviceType?: SystemDeviceType;
  /**
   * True when a reply was missing and no earlier type is known. An empty list of types does not
   * set it.
   */
  isTypeLost = false;

  private readonly service = inject(AcoustoOpticsService);
  private readonly systemService = inject(SystemService);
  private readonly overlays = inject(OverlayService);
  private readonly picker = inject(PickOneService);
  private readonly scanner = inject(LabelScan);
  private readonly basePageService = inject(BasePageService);
  readonly record = new RecordForm<AlarmBinding>('alarmBinding', {
    fields: {
      read: () => ({ place: this.place, checkPoint: this.checkPoint, device: this.device, alarm: this.form.value }),
      // Assigns the place, check point and device directly. Going through `setPoint` would clear
      // the device that is being restored.
      show: ({ alarm, ...choices }) => {
        Object.assign(this, choices);
        this.form.show(alarm);
      },
    },
    // The check for point, device and type is what permits the non-null assertions in `save`.
    findProblem: () => this.form.findProblem(Boolean(this.checkPoint && this.device && this.deviceType), '输入传感器ID'),
    save: () => this.save(),
  });

  get location(): string {
    const { buildingName, buildingFloorName, pointLocation } = this.checkPoint ?? {};
    return [buildingName, buildingFloorName, pointLocation].filter(Boolean).join(' ');
  }

  ngOnInit(): void {
    void this.record.open();
  }

  ionViewWillEnter(): void {
    this.loadType();
  }

  loadType(): void {
    this.service.DeviceNamePullDownData(this.here).subscribe((types) => {
      // Keeps the type that is already known if the reply has no first entry, so a failed reload
      // does not disable the form.
      this.deviceType = types[0] ?? this.deviceType;
      this.isTypeLost = !this.deviceType && isMissing(types);
    });
  }

  async selectFloor(): Promise<void> {
    const { buildingId, buildingFloorId } = this.place;
    // Offers floors with regard to the device types of this kind, not all floors of the building.
    const floorsOf = (id: number) => this.systemService.filterLoadFloor(id, acoustoOptic.deviceTypes);
    const inputs = { buildingId, buildingFloorId, floorsOf, greysOut: true };
    const choice = await this.overlays.modal<BuildingFloorChoice, BuildingFloorPage>(BuildingFloorPage, inputs);
    // A dismissed modal changes nothing, so the point and device stay selected.
    if (!choice) return;
    const { building, floor } = choice;
    const { id, buildingName } = building;
    this.place = { buildingId: id, buildingName, buildingFloorId: floor.id, floorName: floor.floorName };
    // Without an argument this clears the point and the device but keeps the place assigned just
    // before. They may lie on another floor.
    this.setPoint();
  }

  async pickPoint(): Promise<void> {
    const points = this.systemService.loadNotBoundPoint(this.here);
    const point = await this.picker.pick(
      '巡查点ID',
      points,
      ({ qrNo, pointName = '' }) => `${qrNo}（${pointName}）`,
      this.checkPoint,
    );
    if (point) this.setPoint(point);
  }

  async pickDevice(): Promise<void> {
    // The device query needs the ID of the check point, so the point has to be selected first.
    if (!this.checkPoint) return void this.basePageService.toast({ message: '请先选择巡查点' });
    const chosen = buildParams({ checkPointId: this.checkPoint.id, deviceTypeId: this.deviceType?.id });
    const devices = this.systemService.loadNotBoundDevices({ ...this.here, ...chosen });
    // Falls back to the present device when the picker yields nothing, so cancelling does not
    // clear the choice.
    this.device = (await this.picker.pick('设备ID', devices, ({ qrNo }) => qrNo, this.device)) ?? this.device;
  }

  scanPoint(): void {
    // Searches without the selected floor, so a label from another building can match too.
    // `setPoint` then moves the place to that of the scanned point.
    this.scanner.readPoint(this.systemService.loadNotBoundPoint(this.everywhere), (point) => this.setPoint(point));
  }

  scanSensor(input: SensorInput): void {
    this.scanner.readSensor(input, ScanType.Code);
  }

  /**
   * Empties the place first, because `setPoint()` without a point leaves it as it is.
   */
  rest(): void {
    this.place = {};
    this.setPoint();
    this.form.reset();
  }

  valid(): Promise<void> {
    return this.record.submit({
      done: '绑定成功',
      refused: '新增失败',
      isRepeatable: true,
      arrived: (binding) => this.isBound(binding),
    });
  }

  /**
   * Looks up the alarms by the number of the first sensor and checks whether one belongs to the
   * chosen device. If device 12 was chosen, a row with `deviceId` 12 means that the binding
   * exists, while a row with 15 does not. The binding must contain at least one sensor, and the
   * answer may also be a `Missing`.
   */
  private isBound({ device, alarm: { sensors } }: AlarmBinding): Observable<boolean | Missing> {
    const alarms = this.service.deviceItemData({ sensorId: sensors[0].sensorNo, pageIndex: 1, pageSize: 0 });
    return alarms.pipe(map((page) => hasRow(page, (alarm) => alarm.deviceId === device!.id)));
  }

  /**
   * Relies on `findProblem` having passed: point, device and type are dereferenced without a
   * check.
   */
  private save() {
    const { checkPoint, device, deviceType, form } = this;
    const { buildingId, buildingFloorId } = this.place;
    return this.service.saveLinkageDevice({
      ...form.entered,
      buildingId,
      buildingFloorId,
      checkPointId: checkPoint!.id,
      deviceId: device!.id,
      deviceTypeId: deviceType!.id,
    });
  }

  /** Selects a check point, and clears the device, which belongs to the previous one. */
  private setPoint(point?: CheckPoint): void {
    this.checkPoint = point;
    // Runs for a new point as well as for none, so a device is never kept across a change of
    // point.
    this.device = undefined;
    if (!point) return;
    const { buildingId, buildingName, buildingFloorId, buildingFloorName: floorName } = point;
    // Takes over the place of the point, so `here` and the next device query refer to its floor
    // even if another one was selected.
    this.place = { buildingId, buildingName, buildingFloorId, floorName };
  }

  private get everywhere() {
    return { pageIndex: 1, pageSize: 0, deviceTypes: [...acoustoOptic.deviceTypes] };
  }

  /**
   * Adds the selected building and floor to the general query. It is computed anew on each access,
   * so it follows every change of `place`.
   */
  private get here() {
    const { buildingId, buildingFloorId } = this.place;
    return { ...this.everywhere, ...buildParams({ buildingId, buildingFloorId }) };
  }
}
