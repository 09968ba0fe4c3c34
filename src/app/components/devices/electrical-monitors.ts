/*
 * Connects the shared device screens to the backend service for electrical-fire monitors. Pages
 * that the service loads pass through `monitorView`, which keeps the backend's row in `row`;
 * editing later reads the stored values from there. Sensor inputs are created with their brand and
 * thresholds, checked by `findObjection`, then flattened by `entered` into the request of `bind`
 * or `modify`.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, switchMap } from 'rxjs';
import { electricalFire } from '@app/kinds/electrical-fire';
import { SearchKind } from '@app/kinds/device-kind';
import { DeviceService } from '@app/services/device.service';
import { ElectricalFireDevice, ElectricalFireService } from '@app/services/electrical-fire.service';
import { connectionError } from '@app/services/request/reasons';
import { Page, PageReply, Paging, isMissing, zeros } from '@app/services/request/readers';
import { ReplyEnvelope, isNothing } from '@app/services/request/reply-envelope';
import { DeviceRecord, DeviceView } from './device-view';
import { BindingPlace, Counts, DevicesQuery, MonitoredDevices, mapRows } from './monitored-devices';
import { SensorChoice, SensorInput } from './sensor-fields/sensor-input';
import { Thresholds, summaryOf, thresholdGroups } from './thresholds/thresholds';

const brands = [
  { value: 1, text: '合极' },
  { value: 2, text: '雅达' },
];

/**
 * A missing, zero or non-numeric brand falls back to the first one, and a numeric string is
 * converted: "2" selects 2, undefined selects 1.
 */
const brandOf = ({ brand }: Partial<ElectricalFireDevice> = {}) =>
  new SensorChoice('品牌', brands, Number(brand) || brands[0].value, '选择品牌');

/** Searches the ids of check points first, then the ids of sensors. */
export const searchByAnyId: SearchKind = { name: '巡查点、传感器ID进行搜索', eve: 'name', field: 'anyId' };

/**
 * Depends on the order of `thresholdGroups`: leakage current first, temperature second. Reordering
 * them would swap the values in the settings texts.
 */
const [leakage, temperatures] = thresholdGroups;

function monitorView(device: ElectricalFireDevice): DeviceView<ElectricalFireDevice> {
  const { id, deviceId, buildingName: building = '', floorName: floor = '', deviceLocation = '' } = device;
  // Only the number 1 counts as normal. Any other status, or none, is shown as a fault.
  const isNormal = device.deviceStatus === 1;
  return {
    id,
    deviceId,
    deviceType: electricalFire.deviceTypes[0],
    name: device.deviceName ?? '',
    qrNo: device.deviceQrNo ?? '',
    picture: device.imgUrl ?? '',
    pointQrNo: device.pointQrNo ?? '',
    building,
    floor,
    place: [building, floor, deviceLocation].filter(Boolean).join(' '),
    sensors: [{ label: '传感器ID', no: device.sensorNo }],
    states: [
      { condition: { text: isNormal ? '正常' : '故障', tone: isNormal ? 'normal' : 'fault' }, isOnline: device.workStatus === 1 },
    ],
    settings: [`漏电流上限：${summaryOf(leakage, device)}mA`, `温度值上限：${summaryOf(temperatures, device)}°C`],
    row: device,
  };
}

/**
 * Reads only the first input, because these devices have one sensor. `thresholds` must be set,
 * which `inputsForType` and `inputsOf` ensure.
 */
const entered = ([{ sensorNo, choice, thresholds }]: SensorInput[]) => ({
  sensorNo,
  ...thresholds!.values,
  brand: choice?.value ?? brands[0].value,
});

/** Electrical-fire monitors. Unlike those of other kinds, their values are not in hundredths. */
@Injectable({ providedIn: 'root' })
export class ElectricalMonitors extends MonitoredDevices<ElectricalFireDevice> {
  readonly kind = electricalFire;
  private readonly service = inject(ElectricalFireService);
  private readonly deviceService = inject(DeviceService);

  find({ anyId, ...query }: DevicesQuery & Paging): Observable<PageReply<DeviceView<ElectricalFireDevice>>> {
    if (!anyId) return this.findDevices(query);
    // A page that failed to load is not an empty result. It is passed on as it is, without a
    // second search.
    const isNone = (page: PageReply<unknown>) => !isMissing(page) && !page.total;
    // For example, an id that no check point has gives a total of 0, so the same page is requested
    // again with the id as `sensorNo`. If a check point matches, sensors are not searched.
    return this.findDevices({ ...query, pointQrNo: anyId }).pipe(
      switchMap((page) => (isNone(page) ? this.findDevices({ ...query, sensorNo: anyId }) : of(page))),
    );
  }

  count(): Observable<Counts | undefined> {
    const keys = this.kind.devices.counters.map(({ key }) => key);
    return this.service.findEventCount().pipe(
      map((reply) => {
        // An empty reply means that there are no events, whereas a reply with none of the expected
        // keys gives undefined. Keys that are absent from a partial reply are left out instead of
        // being counted as 0.
        if (isNothing(reply)) return zeros;
        const present = keys.filter((key) => reply[key] !== undefined);
        return present.length ? Object.fromEntries(present.map((key) => [key, Number(reply[key])])) : undefined;
      }),
    );
  }

  /** These devices have no list of records. Their screen shows charts instead. */
  findRecords(): Observable<Page<DeviceRecord>> {
    return of({ rows: [], total: 0 });
  }

  /**
   * Sends no request. `EventRingComponent` would take the undefined value for a failed load.
   */
  countEvents(): Observable<undefined> {
    return of(undefined);
  }

  inputsForType(): SensorInput[] {
    return [new SensorInput('传感器ID', {}, undefined, brandOf(), new Thresholds())];
  }

  inputsOf({ row }: DeviceView<ElectricalFireDevice>): SensorInput[] {
    return [new SensorInput('传感器ID', { sensorNo: row.sensorNo }, undefined, brandOf(row), new Thresholds(row))];
  }

  override findObjection(
    [{ sensorNo }]: SensorInput[],
    device?: DeviceView<ElectricalFireDevice>,
  ): Observable<string | undefined> {
    // An unchanged id needs no check when editing.
    if (device?.row.sensorNo === sensorNo) return of(undefined);
    const objection = `${device ? '探测器' : '传感器'}ID不正确，请重新输入!`;
    const answer = this.service.verifiSensorNo({ sensorNo });
    // Without an `object` in the answer, a truthy `status` means that the id was rejected;
    // otherwise the connection is reported as the problem.
    return answer.pipe(map(({ object, status }) => (object ? undefined : status ? objection : connectionError)));
  }

  /** Binds a sensor. Copies the current and temperature that are stored with the check point. */
  bind({ checkPointId, deviceId }: BindingPlace, inputs: SensorInput[]): Observable<ReplyEnvelope> {
    // Binding goes on if the check point can't be loaded. The two copied values are then sent as
    // empty strings.
    const point = this.deviceService.findCheckPointDetails({ id: checkPointId }).pipe(catchError(() => of(undefined)));
    return point.pipe(
      switchMap((details) => {
        const { leakageCurrValue = '', tempValue = '' } = (details ?? {}) as Partial<ElectricalFireDevice>;
        return this.service.saveElectricalFire({ deviceId, checkPointId, leakageCurrValue, tempValue, ...entered(inputs) });
      }),
    );
  }

  /** The backend requires unchanged values as strings. */
  modify({ row }: DeviceView<ElectricalFireDevice>, inputs: SensorInput[]): Observable<ReplyEnvelope> {
    // The brand is kept apart because its type tells whether it changed: a stored 2 that is still
    // 2 is sent as "2", but a change from 1 to 2 sends the number 2. The other entered values
    // follow the stored ones in the request, so they win if a field occurs in both.
    const { brand, ...changes } = entered(inputs);
    return this.service.saveElectricalFire({
      deviceId: `${row.deviceId}`,
      checkPointId: `${row.checkPointId ?? ''}`,
      tempValue: `${row.tempValue ?? ''}`,
      ...changes,
      brand: Number(row.brand) === brand ? `${brand}` : brand,
    });
  }

  unbind(ids: number[]): Observable<ReplyEnvelope> {
    return this.service.deleteBindDevice({ ids });
  }

  private findDevices(query: DevicesQuery & Paging): Observable<PageReply<DeviceView<ElectricalFireDevice>>> {
    return this.service.findElectricalFireDevice(query).pipe(map((page) => mapRows(page, monitorView)));
  }
}
