/*
 * Connects the screens for water gauges and immersion sensors to one backend service. Rows of a
 * reply pass through view functions that turn them into what lists, detail screens and records
 * display, and each view keeps its row. For editing, a row or device type becomes a list of sensor
 * inputs, and `sensorsIn` turns that list back into request fields. Both directions rely on the
 * same order: the system end first, the supply end or single sensor last.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { MonitoredKind } from '@app/kinds/device-kind';
import { immersion } from '@app/kinds/immersion';
import { waterGauge } from '@app/kinds/water-gauge';
import { PageReply, Paging, isMissing } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { DeviceType, SystemDeviceType } from '@app/services/system.service';
import { SentSensors, WaterDevice, WaterRecord } from '@app/services/water-device';
import { WatergageService } from '@app/services/watergage.service';
import { filteredKinds } from './device-filter/device-filter';
import { DeviceRecord, DeviceView, copyFields } from './device-view';
import { BindingPlace, Counts, DevicesQuery, MonitoredDevices, mapRows } from './monitored-devices';
import { SensorInput } from './sensor-fields/sensor-input';
import { End, gaugeRecord, immersionDetail, immersionRecord, waterDetail, waterView } from './water-view';

/** Devices of the kinds that share the water service of the backend. */
export abstract class WaterDevices extends MonitoredDevices<WaterDevice> {
  protected readonly service = inject(WatergageService);
  /**
   * Subclasses assign this after the constructor of this class has run, so read it in methods, not
   * in field initialisers here.
   */
  protected abstract readonly viewRecord: (record: WaterRecord) => DeviceRecord;
  protected readonly viewDevice: (device: WaterDevice) => DeviceView<WaterDevice> = waterView;
  /** Describes the device on its own screen. */
  protected readonly viewDetail: (device: WaterDevice) => DeviceView<WaterDevice> = waterDetail;

  constructor(readonly kind: MonitoredKind) {
    super();
  }

  override get listed(): DevicesQuery {
    return { ...filteredKinds(this.kind).places };
  }

  find(query: DevicesQuery & Paging): Observable<PageReply<DeviceView<WaterDevice>>> {
    return this.service.getDeviceList(query).pipe(map((page) => mapRows(page, this.viewDevice)));
  }

  /**
   * Rebuilds the found device from its row with `viewDetail`, because the detail screen shows
   * other states than a list. An undefined or missing result passes through unchanged.
   */
  override findOne(deviceId: number, kinds?: DevicesQuery): ReturnType<MonitoredDevices<WaterDevice>['findOne']> {
    const found = super.findOne(deviceId, kinds);
    return found.pipe(map((device) => (device && !isMissing(device) ? this.viewDetail(device.row) : device)));
  }

  count(): Observable<Counts | undefined> {
    return this.service.getCount(filteredKinds(this.kind).devices);
  }

  findRecords(query: DevicesQuery & Paging): Observable<PageReply<DeviceRecord>> {
    return this.service.getRecordListUrl(query).pipe(map((page) => mapRows(page, this.viewRecord)));
  }

  countEvents(query: { deviceId: number; createTime: string; endTime: string }): Observable<Counts | undefined> {
    return this.service.loadEventCount({ ...query, ...filteredKinds(this.kind).devices });
  }

  /**
   * Passes undefined for empty fields, unlike `modify`, because a new binding has no stored sensor
   * to delete.
   */
  bind(place: BindingPlace, inputs: SensorInput[]): Observable<ReplyEnvelope> {
    return this.service.addWatergage({ ...place, ...this.sensorsIn(inputs, undefined) });
  }

  modify({ row }: DeviceView<WaterDevice>, inputs: SensorInput[]): Observable<ReplyEnvelope> {
    const ids = copyFields(row, 'id', 'checkPointId', 'deviceId', 'deviceTypeId');
    // The second record ID goes along only if the form has inputs for two sensors.
    const id2 = inputs.length > 1 ? row.id2 : undefined;
    return this.service.modifyWatergage({ ...ids, id2, ...this.sensorsIn(inputs, '') });
  }

  unbind(ids: number[]): Observable<ReplyEnvelope> {
    return this.service.deleteWatergage(ids);
  }

  /** Returns the request fields of the sensors. If there are two, the first one is at the system end of the pipe. */
  protected sensorsIn<Empty>(inputs: SensorInput[], empty: Empty): SentSensors<Empty> {
    // `||` also replaces an ID that is an empty string, while `??` keeps a limit of 0. With
    // `empty` as '', an input without an ID and limits but with a minimum of 0 gives ['', 0, ''].
    const sensors = inputs.map(({ sensorNo, limits: [min, max] }) => [sensorNo || empty, min ?? empty, max ?? empty] as const);
    // The last input fills the fields without a suffix, whether there are one or two. The list
    // must not be empty, or destructuring fails.
    const [sensorNo, minValue, maxValue] = sensors.at(-1)!;
    const sensor = { sensorNo, minValue, maxValue };
    if (sensors.length === 1) return sensor;
    const [[sensorNo2, minValue2, maxValue2]] = sensors;
    return { ...sensor, sensorNo2, minValue2, maxValue2 };
  }
}

/**
 * Both a device row and a device type are read through this. Its fields are optional, so a type
 * without a sensor ID fits.
 */
type GaugeSource = Partial<Omit<WaterDevice, 'id'>>;

/** Gauges for pipes and tanks, and double-ended gauges for pipes. */
@Injectable({ providedIn: 'root' })
export class WaterGauges extends WaterDevices {
  /**
   * `service` is already set here, since fields of the base class are initialised before those of
   * a subclass.
   */
  override readonly loadFloors = this.service.loadFloors;
  override readonly selectsSingleOption = true;
  protected readonly viewRecord = gaugeRecord;

  constructor() {
    super(waterGauge);
  }

  inputsForType(type?: SystemDeviceType): SensorInput[] {
    return type ? this.inputsFrom(type) : [];
  }

  inputsOf({ row }: DeviceView<WaterDevice>): SensorInput[] {
    return this.inputsFrom(row);
  }

  private inputsFrom(source: GaugeSource): SensorInput[] {
    const { unit, deviceType } = source;
    const inputOf = (end: End, label: string, range: string) => {
      // The suffix selects the fields: '2' reads `sensorNo2`, `minValue2` and `maxValue2`, and ''
      // reads `sensorNo`, `minValue` and `maxValue`.
      const stored = {
        sensorNo: source[`sensorNo${end}`],
        minValue: source[`minValue${end}`],
        maxValue: source[`maxValue${end}`],
      };
      return new SensorInput(label, stored, { label: range, unit });
    };
    // Keep the system end first. `sensorsIn` goes by position, so swapping the inputs would save
    // each sensor under the other end.
    if (deviceType === DeviceType.bothWaterGage) {
      return [inputOf('2', '系统端传感器ID', '系统端压力范围'), inputOf('', '供水端传感器ID', '供水端压力范围')];
    }
    const isTank = deviceType === DeviceType.waterTank;
    return [isTank ? inputOf('', '液位传感器ID', '液位范围') : inputOf('', '压力传感器ID', '压力范围')];
  }
}

@Injectable({ providedIn: 'root' })
export class ImmersionSensors extends WaterDevices {
  protected readonly viewRecord = immersionRecord;
  protected override readonly viewDetail = immersionDetail;

  constructor() {
    super(immersion);
  }

  inputsForType(): SensorInput[] {
    return [new SensorInput('传感器ID')];
  }

  inputsOf({ row }: DeviceView<WaterDevice>): SensorInput[] {
    return [new SensorInput('传感器ID', { sensorNo: row.sensorNo })];
  }

  /**
   * Replaces the version for gauges, as immersion sensors have no limits. `empty` is not used: the
   * ID is sent just as the input holds it.
   */
  protected override sensorsIn<Empty>([{ sensorNo }]: SensorInput[]): SentSensors<Empty> {
    return { sensorNo, deviceType: DeviceType.waterlogging };
  }
}
