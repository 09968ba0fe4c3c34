import { Directive, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SensorInput } from '@app/components/devices/sensor-fields/sensor-input';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { BuildingFloorChoice, BuildingFloorPage } from '@app/components/ui/pickers/building-floor.page';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { OverlayService } from '@app/services/overlay.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { CheckPoint } from '@app/services/system.service';
import { BindingForm } from './binding-form';
import { LabelScan } from './label-scan';
import { PickOneService } from './pick-one.component';

/** Binds sensors to devices that have none, one after the other. */
@Directive()
export abstract class DeviceBindingPage {
  protected readonly devices = inject(MonitoredDevices);
  readonly looks = this.devices.kind.devices;
  readonly form: BindingForm = new BindingForm(this.devices);
  /** What is to be entered of a sensor shows only with the device. */
  readonly isLedByDevice = !this.form.inputs.length;
  readonly saving = new OneAtATime();

  /** Where it hangs stands above what is entered of the sensor. */
  get isPlaceFirst(): boolean {
    return Boolean(this.form.place) || this.isLedByDevice;
  }

  private readonly overlays = inject(OverlayService);
  private readonly picker = inject(PickOneService);
  private readonly scanner = inject(LabelScan);
  protected readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);

  constructor() {
    guardWork();
  }

  async selectFloor(): Promise<void> {
    const { building, floor } = this.form;
    const inputs = { buildingId: building?.id, buildingFloorId: floor?.id, floorsOf: this.devices.loadFloors };
    const choice = await this.overlays.modal<BuildingFloorChoice, BuildingFloorPage>(BuildingFloorPage, inputs);
    if (choice) this.form.setFloor(choice.building, choice.floor);
  }

  async pickPoint(): Promise<void> {
    const { form } = this;
    const point = await this.picker.pick('巡查点名称', form.findPoints(), ({ pointName }) => pointName, form.checkPoint);
    if (point) form.setCheckPoint(point);
  }

  /** Of the points that bear the chosen name. */
  async pickPointId(): Promise<void> {
    const { form } = this;
    const isNamesake = ({ pointName }: CheckPoint) => pointName === form.checkPoint?.pointName;
    const point = await this.picker.pick('巡查点ID', form.findPoints(), ({ qrNo }) => qrNo, form.checkPoint, isNamesake);
    if (point) form.setCheckPoint(point);
  }

  async pickDeviceType(): Promise<void> {
    const { form } = this;
    const type = await this.picker.pick('设备名称', form.findTypes(), ({ deviceSysName }) => deviceSysName, form.deviceType);
    if (type) form.setDeviceType(type);
  }

  async pickDevice(): Promise<void> {
    const { form } = this;
    const device = await this.picker.pick('设备ID', form.findDevices(), ({ qrNo }) => qrNo, form.device);
    if (device) form.setDevice(device);
  }

  scanPoint(): void {
    this.scanner.readPoint(this.form.findPoints(true), (point) => {
      this.form.setFloor();
      this.form.setCheckPoint(point);
    });
  }

  scanSensor(input: SensorInput): void {
    this.scanner.readSensor(input, this.devices.sensorLabels);
  }

  /** Leaves the screen when it is the last one; else the form is emptied for the next. */
  submitForm(isLast: boolean): Promise<void> {
    return this.saving.run(async () => {
      const { problem } = this.form;
      if (problem) return this.basePageService.incomplete(problem);
      const back = this.basePageService.wayBack();
      const { titles, shownBy } = this.looks;
      const outcome = { done: titles.bound ?? '新增成功', refused: '新增失败', shownBy: [shownBy.list] };
      if (!(await this.orders.send(() => this.save(), outcome))) return;
      if (isLast) back();
      else this.form.reset();
    });
  }

  private async save(): Promise<ReplyEnvelope> {
    const { checkPoint, device, deviceType, inputs, place } = this.form;
    const objection = await firstValueFrom(this.devices.findObjection(inputs));
    const trouble = objection ? { msg: objection } : await place?.save();
    if (trouble) return trouble;
    const [checkPointId, pointQrNo] = [checkPoint!.id, checkPoint!.qrNo];
    const bound = { checkPointId, pointQrNo, deviceId: device!.id, deviceTypeId: deviceType!.id };
    return firstValueFrom(this.devices.bind(bound, inputs, device!));
  }
}
