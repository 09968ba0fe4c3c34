/*
 * Runs a screen that binds sensors to a device. BindingForm holds the selections, which pickers
 * and label scans change, while RecordForm reads, shows, checks and submits them. Selections go
 * from floor to check point, device type and device, and each setter clears what comes after it.
 * On submission, save() first stores a changed location and then binds the device, or modifies a
 * binding that an earlier attempt has already made. findBound() detects such a binding, and also
 * tells whether a submission has arrived.
 */
import { Directive, OnInit, inject } from '@angular/core';
import { Observable, firstValueFrom, map, of } from 'rxjs';
import { DeviceView } from '@app/components/devices/device-view';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SensorInput } from '@app/components/devices/sensor-fields/sensor-input';
import { BuildingFloorChoice, BuildingFloorPage } from '@app/components/ui/pickers/building-floor.page';
import { BasePageService } from '@app/services/base-page.service';
import { RecordForm } from '@app/services/kept/record-form';
import { OverlayService } from '@app/services/overlay.service';
import { Missing, isMissing } from '@app/services/request/readers';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { CheckPoint } from '@app/services/system.service';
import { Binding, BindingForm } from './binding-form';
import { LabelScan } from './label-scan';
import { PickOneService } from './pick-one.component';

/** Base class of the screens that bind sensors to devices. */
@Directive()
export abstract class DeviceBindingPage implements OnInit {
  protected readonly devices = inject(MonitoredDevices);
  readonly config = this.devices.kind.devices;
  /**
   * Field initializers run in order: the form needs the devices above, and needsTypeFirst reads
   * the form.
   */
  readonly form: BindingForm = new BindingForm(this.devices);
  /** Whether the sensor fields only appear after a device type has been selected. */
  readonly needsTypeFirst = !this.form.inputs.length;
  /** Whether the backend rejects a second binding of the same device. */
  protected readonly isRepeatable: boolean = true;
  readonly record = new RecordForm<Binding>('binding', {
    fields: { read: () => this.form.value, show: (binding) => this.form.show(binding) },
    findProblem: () => this.form.problem,
    save: (binding, _stored, previous) => this.save(binding, previous),
  });

  /** Whether the location is shown above the sensor fields. */
  get isPlaceFirst(): boolean {
    return Boolean(this.form.place) || this.needsTypeFirst;
  }

  private readonly overlays = inject(OverlayService);
  private readonly picker = inject(PickOneService);
  private readonly scanner = inject(LabelScan);
  protected readonly basePageService = inject(BasePageService);

  ngOnInit(): void {
    // Set before the record is opened, so that automatic selections go through the record instead
    // of being applied directly.
    this.form.preselect = (select) => this.record.preselect(select);
    void this.record.open(this.config.screens.binding);
  }

  async selectFloor(): Promise<void> {
    const { building, floor } = this.form;
    const inputs = { buildingId: building?.id, buildingFloorId: floor?.id, floorsOf: this.devices.loadFloors };
    const choice = await this.overlays.modal<BuildingFloorChoice, BuildingFloorPage>(BuildingFloorPage, inputs);
    // A dismissed dialog keeps the selection. Any choice, even of the same floor, clears the check
    // point and what depends on it.
    if (choice) this.form.setFloor(choice.building, choice.floor);
  }

  async pickPoint(): Promise<void> {
    const { form } = this;
    const point = await this.picker.pick('巡查点名称', form.findPoints(), ({ pointName }) => pointName, form.checkPoint);
    if (point) form.setCheckPoint(point);
  }

  /** Lets the user select one of the check points with the selected name, by id. */
  async pickPointId(): Promise<void> {
    const { form } = this;
    // Without a selected check point, the name is undefined here and matches only points that have
    // no name either.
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
    // Searches the whole project, because the scanned point need not be on the selected floor.
    this.scanner.readPoint(this.form.findPoints(true), (point) => {
      // Must come before setCheckPoint(), because it clears the check point. It also removes a
      // building and floor that may not fit the scanned point.
      this.form.setFloor();
      this.form.setCheckPoint(point);
    });
  }

  scanSensor(input: SensorInput): void {
    this.scanner.readSensor(input, this.devices.sensorLabels);
  }

  /** Saves the form. Then leaves the screen, or clears the form for the next device if `isLast` is false. */
  submitForm(isLast: boolean): Promise<void> {
    const { titles, shownBy } = this.config;
    const order = {
      done: titles.bound ?? '新增成功',
      refused: '新增失败',
      shownBy: [shownBy.list],
      isRepeatable: this.isRepeatable,
      // A failed lookup is passed on as such, because it does not tell whether the binding exists.
      // Otherwise the result is true or false.
      arrived: (binding: Binding) => this.findBound(binding).pipe(map((found) => (isMissing(found) ? found : !!found))),
    };
    // Without a leave function of its own, the record uses its default. For a further device, the
    // form is cleared instead.
    return this.record.submit(order, isLast ? {} : { leave: () => this.beginNext() });
  }

  private beginNext(): void {
    // This clears the building and floor, too, so the next device starts with an empty form.
    this.form.reset();
    void this.record.reset();
  }

  /** Loads the device if the sensor in the form is bound to it. */
  private findBound({ device, sensors }: Binding): Observable<DeviceView | undefined | Missing> {
    // Numbers are compared in the order of the sensors: A and B give "A,B", which differs from
    // "B,A".
    const numbersOf = (each: { sensorNo: string }[]) => each.map(({ sensorNo }) => sensorNo).join();
    // A device bound to other sensors yields undefined, so a binding made elsewhere is not
    // mistaken for the one in the form.
    const isEntered = (found: DeviceView) => numbersOf(this.devices.inputsOf(found)) === numbersOf(sensors);
    return this.devices
      .findOne(device!.id)
      .pipe(map((found) => (!found || isMissing(found) || isEntered(found) ? found : undefined)));
  }

  /**
   * Each step that fails returns its reply at once, so later requests are not sent.
   */
  private async save(binding: Binding, previous?: Binding): Promise<ReplyEnvelope> {
    const { checkPoint, device, deviceType, place } = binding;
    const { inputs } = this.form;
    // If the previous attempt has bound the device although its response was lost, the binding is changed instead.
    const bound = previous?.device?.id === device!.id ? await firstValueFrom(this.findBound(previous!)) : undefined;
    // Without this answer it is unknown whether to bind or to modify, so nothing is sent and the
    // reason is shown.
    if (isMissing(bound)) return { msg: bound.why };
    // Asked before anything is written, so an objection leaves the location and the binding as
    // they were.
    const objection = await firstValueFrom(this.devices.findObjection(inputs, bound));
    if (objection) return { msg: objection };
    const [checkPointId, pointQrNo] = [checkPoint!.id, checkPoint!.qrNo];
    // Set only if the user has changed the location. It is saved before the binding, which is not
    // attempted if this fails.
    if (place) {
      const reply = await this.form.place!.save(checkPointId, place);
      if (!isSuccess(reply)) return reply;
    }
    const target = { checkPointId, pointQrNo, deviceId: device!.id, deviceTypeId: deviceType!.id };
    const order = bound ? this.devices.modify(bound, inputs) : this.devices.bind(target, inputs, device!);
    // If there is no request to send, the save counts as successful.
    return firstValueFrom(order ?? of({ status: 200 }));
  }
}
