/*
 * Adapts smoke detectors to the common interface of monitored devices. When reading, rows from the
 * service pass through `smokeView` or `smokeRecord`, which share `conditionOf` and `reportedBy`.
 * When writing, a form with a single `SensorInput` is turned back into request fields by
 * `entered`. Each view keeps its original row, and `modify` and `findObjection` compare the form
 * with it to skip needless requests.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map, of } from 'rxjs';
import { smokeDetectorText } from '@app/components/ui/pipes/smoke-detector.pipe';
import { smoke } from '@app/kinds/smoke';
import { fromHundredths } from '@app/services/hundredths';
import { PageReply, Paging } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { ScanType } from '@app/services/scanned-code';
import { NetworkType, SmokeAlarmEvent, SmokeDetectorService, SmokeDevice } from '@app/services/smoke-detector.service';
import { Device, DeviceType } from '@app/services/system.service';
import { DeviceRecord, DeviceView, SensorState, StateText, copyFields } from './device-view';
import { BindingPlace, Counts, DevicesQuery, MonitoredDevices, mapRows } from './monitored-devices';
import { SensorChoice, SensorInput } from './sensor-fields/sensor-input';

const offline = 21;
/**
 * Battery charge in hundredths, so this is 100.
 */
const full = 10_000;

const networks: { value: NetworkType; text: string }[] = [
  { value: 'NB_OneNET', text: '中国移动' },
  { value: 'NB_CT', text: '中国电信' },
];

/**
 * Only a `recoverStatus` of 1 counts as normal. Any other value, also a missing one, gives the
 * tone 'fault'.
 */
function conditionOf({ eventType, recoverStatus }: SmokeDevice | SmokeAlarmEvent): StateText {
  return { text: smokeDetectorText(eventType, recoverStatus), tone: recoverStatus === 1 ? 'normal' : 'fault' };
}

function reportedBy({ signalValue, electricQuantity }: SmokeDevice | SmokeAlarmEvent): SensorState {
  // A missing signal, 0 and the placeholder '/' all become undefined, while 3 becomes '3'.
  const signal = signalValue && signalValue !== '/' ? `${signalValue}` : undefined;
  return { signal, battery: fromHundredths(electricQuantity) };
}

function smokeView(device: SmokeDevice): DeviceView<SmokeDevice> {
  const { id, deviceId, deviceType = smoke.deviceTypes[0], sensorId, heartbeatTimeDesc: reportText } = device;
  const { buildingName: building = '', floorName: floor = '', pointLocationDesc: place = '' } = device;
  const condition = conditionOf(device);
  // For some offline detectors, this field contains the condition instead of a time.
  const lastReport = reportText === condition.text ? undefined : reportText;
  // `isOnline` has three outcomes: false if the report text is '离线', true for any other text, and
  // undefined if there is no text or it only repeated the condition.
  return {
    id,
    deviceId,
    deviceType,
    name: device.deviceName ?? '',
    qrNo: device.deviceQrNo ?? '',
    picture: device.imgUrl ?? '',
    pointQrNo: device.checkPointQrNo ?? '',
    building,
    floor,
    place,
    sensors: [{ label: '传感器ID', no: sensorId }],
    states: [{ condition, ...reportedBy(device), isOnline: lastReport ? lastReport !== '离线' : undefined, lastReport }],
    row: device,
  };
}

/** Returns the condition of a detector in an event. If the event is over, the text says so. */
function pastConditionOf(event: SmokeAlarmEvent): StateText {
  // The name is read without the recovery status, so that it still tells what happened. Type 21
  // with `recoverStatus` 1 gives '离线 已恢复' with a normal tone. If there is no name, the text from
  // `conditionOf` is used.
  const name = smokeDetectorText(event.eventType);
  const condition = conditionOf(event);
  return event.recoverStatus === 1 && name ? { ...condition, text: `${name} 已恢复` } : condition;
}

/** Records of type "offline" contain no other values. */
function smokeRecord(event: SmokeAlarmEvent): DeviceRecord {
  const { id, createTimeDesc, createTime = '', sensorId, eventType, deviceStatus, recoverStatus, electricQuantity } = event;
  const isOnline = deviceStatus === 1;
  const condition = pastConditionOf(event);
  // `isNormal` needs both a finished event and a full battery: a recovered event with a charge of
  // 875 is not normal.
  return {
    id,
    time: createTimeDesc || createTime,
    sensor: { label: '传感器ID', no: sensorId },
    state: eventType === offline ? { condition } : { condition, ...reportedBy(event), isOnline },
    isOnline,
    isNormal: recoverStatus === 1 && electricQuantity === full,
  };
}

/**
 * Reads only the first input, as a detector has one sensor. `sensorNo` is already trimmed, and
 * `networkType` is undefined until the user chooses one.
 */
const entered = ([{ sensorNo: sensorId, choice }]: SensorInput[]) => ({ sensorId, networkType: choice?.value as NetworkType });

@Injectable({ providedIn: 'root' })
export class SmokeDetectors extends MonitoredDevices<SmokeDevice> {
  readonly kind = smoke;
  override readonly sensorLabels = ScanType.Text;
  private readonly service = inject(SmokeDetectorService);

  find(query: DevicesQuery & Paging): Observable<PageReply<DeviceView<SmokeDevice>>> {
    return this.service.getDeviceList(query).pipe(map((page) => mapRows(page, smokeView)));
  }

  count(): Observable<Counts | undefined> {
    return this.service.getCount();
  }

  /**
   * Callers pass the id as `deviceId`, but the service gets it as `smokeDeviceId`. Destructuring
   * takes it out of the rest, so it isn't sent under both names.
   */
  findRecords({ deviceId: smokeDeviceId, ...query }: DevicesQuery & Paging): Observable<PageReply<DeviceRecord>> {
    return this.service.getAlarmEvents({ ...query, smokeDeviceId }).pipe(map((page) => mapRows(page, smokeRecord)));
  }

  countEvents(query: { deviceId: number; createTime: string; endTime: string }): Observable<Counts | undefined> {
    return this.service.loadEventCount(query);
  }

  /**
   * Without a row, the id is empty and no network is selected, so `findProblem` rejects the form
   * until both are filled in.
   */
  inputsForType(): SensorInput[] {
    return [this.inputFrom()];
  }

  inputsOf({ row }: DeviceView<SmokeDevice>): SensorInput[] {
    return [this.inputFrom(row)];
  }

  /**
   * Asks the service only if an existing device gets another id. Without a device, or with the
   * same id, it emits undefined at once. Otherwise a non-empty answer means that the id is taken.
   */
  override findObjection(inputs: SensorInput[], device?: DeviceView<SmokeDevice>): Observable<string | undefined> {
    const { sensorId } = entered(inputs);
    if (!device || device.row.sensorId === sensorId) return of(undefined);
    const others = this.service.validSensorId({ sensorId });
    return others.pipe(map(({ length }) => (length ? '传感器ID已存在请重新输入' : undefined)));
  }

  /**
   * The type of the device itself wins over the one from the place, which is used only if the
   * device has none (undefined).
   */
  bind({ checkPointId, deviceId, deviceTypeId: type }: BindingPlace, inputs: SensorInput[], device: Device) {
    const { buildingId, buildingFloorId, deviceTypeId = type } = device;
    const place = { buildingId, buildingFloorId, checkPointId, deviceId, deviceTypeId };
    return this.service.addSmoke({ ...place, ...entered(inputs) });
  }

  /**
   * Returns undefined instead of a request if neither the id nor the network differs from the row,
   * so callers must handle both.
   */
  modify({ row }: DeviceView<SmokeDevice>, inputs: SensorInput[]): Observable<ReplyEnvelope> | undefined {
    const changes = entered(inputs);
    if (changes.sensorId === row.sensorId && changes.networkType === row.networkType) return undefined;
    // These ids come from the loaded row, because the form doesn't contain them. Null values are
    // kept.
    const ids = copyFields(row, 'id', 'checkPointId', 'deviceId', 'deviceTypeId', 'devId');
    return this.service.updateSmoke({ ...ids, deviceType: DeviceType.SmokeDetector, ...changes });
  }

  unbind(ids: number[]): Observable<ReplyEnvelope> {
    return this.service.deleteSmoke(ids);
  }

  /**
   * The sensor has no range, so `findProblem` skips the limits, but the select field makes a
   * network compulsory.
   */
  private inputFrom({ sensorId: sensorNo, networkType }: Partial<SmokeDevice> = {}): SensorInput {
    return new SensorInput('传感器ID', { sensorNo }, undefined, new SensorChoice('设备类型', networks, networkType));
  }
}
