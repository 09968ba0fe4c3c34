/*
 * Runs a screen that edits the sensors of a device that is already bound. RecordForm calls read()
 * to load the device and its location, show() to fill the fields, and save() to send what has
 * changed. read() also keeps the device in a field, which show() and save() need, so it has to
 * succeed before them.
 */
import { Directive, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { Observable, firstValueFrom, map, of, switchMap } from 'rxjs';
import { filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { DeviceView } from '@app/components/devices/device-view';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SensorInput, SensorValues, findProblem, showSensors } from '@app/components/devices/sensor-fields/sensor-input';
import { BasePageService } from '@app/services/base-page.service';
import { RecordForm } from '@app/services/kept/record-form';
import { Missing, isMissing } from '@app/services/request/readers';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { LabelScan } from './label-scan';
import { Place, PointPlace } from './point-place';

/**
 * Editable content only. Labels and ranges of the sensors come from the device again when the
 * content is shown or saved.
 */
interface Editing {
  sensors: SensorValues[];
  place?: Place;
}

/** Base class of the screens that edit the sensors of a device. The location can only be edited for kinds with a map. */
@Directive()
export abstract class DeviceEditingPage implements OnInit {
  protected readonly devices = inject(MonitoredDevices);
  readonly config = this.devices.kind.devices;
  /**
   * A missing route parameter gives 0, because Number(null) is 0.
   */
  readonly deviceId = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  device?: DeviceView;
  inputs: SensorInput[] = [];
  /** Location of the check point. Undefined for kinds without a map. */
  readonly place = this.config.isOnMap ? new PointPlace() : undefined;
  readonly form = new RecordForm<Editing>('editing', {
    read: () => this.read(),
    fields: {
      // This is the whole location, changed or not. save() finds out whether it differs from the
      // stored one.
      read: () => ({ sensors: this.inputs.map(({ values }) => values), place: this.place?.value }),
      show: (editing) => this.show(editing),
    },
    findProblem: () => findProblem(this.inputs),
    save: (editing, stored) => this.save(editing, stored),
  });

  private readonly navigation = inject(NavController);
  private readonly scanner = inject(LabelScan);
  private readonly basePageService = inject(BasePageService);

  ngOnInit(): void {
    void this.form.open(this.config.screens.editing, this.deviceId);
  }

  /** Opens the previous limits of the device. */
  showHistory(): void {
    // Does nothing until the device has been loaded.
    if (this.device) void this.navigation.navigateForward([this.config.screens.limits, this.device.id, this.device.deviceType]);
  }

  scanSensor(input: SensorInput): void {
    this.scanner.readSensor(input, this.devices.sensorLabels);
  }

  cancel(): void {
    this.basePageService.back();
  }

  submitForm(): Promise<void> {
    const { shownBy, screens } = this.config;
    return this.form.submit({
      done: '修改成功',
      refused: '修改失败',
      shownBy: [...Object.values(shownBy), screens.information],
    });
  }

  /**
   * The location is requested after the device, because the check point id comes from it.
   */
  private read(): Observable<Editing | Missing> {
    return this.devices.findOne(this.deviceId, filteredKinds(this.devices.kind).places).pipe(
      switchMap((device) => {
        // A failed request is kept apart from an empty reply, which means that the device is no
        // longer bound.
        if (isMissing(device)) return of(device);
        if (!device) return of(Missing.gone('该设备已解绑'));
        this.device = device;
        const sensors = this.devices.inputsOf(device).map(({ values }) => values);
        // Kinds without a map send no request here and continue with an undefined location.
        const places: Observable<Place | undefined | Missing> = this.place?.read(device.checkPointId ?? 0) ?? of(undefined);
        return places.pipe(map((place) => (isMissing(place) ? place : { sensors, place })));
      }),
    );
  }

  private show({ sensors, place }: Editing): void {
    // The inputs are rebuilt from the device first, and then the values, which may come from a
    // draft, are written into them.
    this.inputs = this.devices.inputsOf(this.device!);
    showSensors(this.inputs, sensors);
    if (place) this.place?.show(place);
  }

  private async save({ sensors, place }: Editing, stored: Editing): Promise<ReplyEnvelope> {
    const device = this.device!;
    // Uses new inputs filled with the submitted values, so edits on the screen during the requests
    // do not affect what is sent.
    const inputs = this.devices.inputsOf(device);
    showSensors(inputs, sensors);
    const objection = await firstValueFrom(this.devices.findObjection(inputs, device));
    if (objection) return { msg: objection };
    // Compared as JSON text, so an equal copy is not saved again. The order of the keys matters,
    // too.
    if (place && JSON.stringify(place) !== JSON.stringify(stored.place)) {
      const reply = await this.place!.save(device.checkPointId ?? 0, place);
      // If the location is refused, the sensors are not modified.
      if (!isSuccess(reply)) return reply;
    }
    // Without a request to send, for example if modify() returns undefined, the result is a
    // success.
    return firstValueFrom(this.devices.modify(device, inputs) ?? of({ status: 200 }));
  }
}
