/*
 * Turns rows of the water service into the views that lists, detail screens and history records
 * show. `waterView` builds the list view; `waterDetail` reduces it for devices without a sensor
 * ID, and `immersionDetail` then replaces the leak state. `gaugeRecord` and `immersionRecord` do
 * the same job for history rows. Values, limits and battery levels arrive in hundredths and are
 * compared in that form, then converted for display. The functions have no shared mutable state
 * and leave the rows unchanged.
 */
import { watergageText } from '@app/components/ui/pipes/watergage.pipe';
import { fromHundredths } from '@app/services/hundredths';
import { DeviceType } from '@app/services/system.service';
import { WaterDevice, WaterRecord } from '@app/services/water-device';
import { DeviceRecord, DeviceView, SensorNumber, SensorState, StateText, Tone, knownText } from './device-view';

/** Suffix of the fields for one end of a gauge; "2" is the system end. */
export type End = '' | '2';

/**
 * Full battery in hundredths of a percent: 8500 is shown as 85, so 10_000 is 100.
 */
const full = 10_000;

/**
 * The limits belong to the normal range: with 0 to 120, a value of 120 is fine and 130 is 'high'.
 * A missing limit is not checked, and a missing value has no level, but 0 is compared like any
 * other number.
 */
export function levelOf(value?: number | null, min?: number, max?: number): 'high' | 'low' | undefined {
  if (value == null) return undefined;
  if (max != null && value > max) return 'high';
  return min != null && value < min ? 'low' : undefined;
}

/**
 * A missing status counts as offline.
 */
const onlineOf = (status: number | undefined) => status === 1;

/**
 * Without a status, or with 0, there is no state at all. The app's own text is the default, used
 * if the caller passes no text or undefined.
 */
function leakOf(status: number | undefined, text = watergageText(status, 'leakMonitorStatus')): StateText | undefined {
  return status ? { text, tone: status === 1 ? 'normal' : 'fault' } : undefined;
}

/** Lists of immersion sensors show only a leak (2) as an alarm. */
function listedLeak({ leakMonitorStatus: status, leakMonitorStatusDesc: text }: WaterDevice): StateText | undefined {
  const leak = leakOf(status);
  // `||` is needed because an unknown code gives an empty text, which the backend's description
  // then replaces. A code such as 4 keeps its text but loses the tone that `leakOf` gave it.
  return leak && { text: leak.text || text || '', tone: status! > 2 ? undefined : leak.tone };
}

/**
 * An empty `label` suppresses the value, which is how immersion sensors avoid showing one.
 * Spreading `false` adds nothing, so fields that do not apply are absent rather than undefined.
 */
function stateOf(device: WaterDevice, end: End, label: string): SensorState {
  const text = knownText(device[`presentValue${end}Desc`]);
  // Too high and too low are not distinguished here; either one marks the value as a fault.
  const isOut = levelOf(device[`presentValue${end}`], device[`minValue${end}`], device[`maxValue${end}`]);
  const hasSensor = Boolean(device[`sensorNo${end}`]);
  return {
    value: text && label ? { text: label + text, tone: isOut && 'fault' } : undefined,
    ...((hasSensor || device.deviceType === DeviceType.waterlogging) && {
      signal: knownText(device[`signalIntensity${end}Desc`]),
      isOnline: onlineOf(device[`deviceStatus${end}`]),
    }),
    // The second sensor of a gauge may be missing.
    ...((hasSensor || !end) && { battery: fromHundredths(device[`electricQuantity${end}`]) }),
  };
}

/**
 * On a double-ended gauge the system end has a state even without an ID, but the supply end is
 * left out then. `sensors` lists just the ends that have an ID, so its indexes may not match those
 * of `states`.
 */
function endsOf(device: WaterDevice): Pick<DeviceView, 'sensors' | 'states'> {
  const { deviceType, sensorNo, sensorNo2 } = device;
  if (deviceType === DeviceType.bothWaterGage) {
    return {
      sensors: [
        { label: '系统端传感器ID', no: sensorNo2 },
        { label: '供水端传感器ID', no: sensorNo },
      ].filter(({ no }) => no),
      states: [stateOf(device, '2', '系统端'), ...(sensorNo ? [stateOf(device, '', '供水端')] : [])],
    };
  }
  // The empty label must be read with `??`; `||` would replace it with the default and show a
  // value for immersion sensors.
  const labels: Record<number, string> = { [DeviceType.waterTank]: '液位', [DeviceType.waterlogging]: '' };
  const state = stateOf(device, '', labels[deviceType] ?? '压力值');
  return {
    sensors: [{ label: '传感器ID', no: sensorNo }],
    states: [deviceType === DeviceType.waterlogging ? { ...state, condition: listedLeak(device) } : state],
  };
}

function limitsOf(device: WaterDevice): string | undefined {
  const { deviceType, unit = '' } = device;
  // Converts hundredths to text, so 120 becomes 1.2, and a missing limit becomes '/'.
  const bound = (value: number | undefined) => watergageText(value, 'value');
  const range = (label: string, end: End) =>
    `${label}：${bound(device[`minValue${end}`])}~${bound(device[`maxValue${end}`])}(${unit})`;
  switch (deviceType) {
    case DeviceType.waterlogging:
    case DeviceType.hydrant:
      return undefined;
    case DeviceType.waterTank:
      return range('液位', '');
    case DeviceType.bothWaterGage:
      return `${range('系统端压力', '2')}\n${range('供水端压力', '')}`;
    default:
      return range('压力', '');
  }
}

/**
 * Missing texts become empty strings, so that `place` can be joined without checks. `row` keeps
 * the source, from which the detail view is rebuilt and requests take their IDs.
 */
export function waterView(device: WaterDevice): DeviceView<WaterDevice> {
  const {
    id,
    id2,
    deviceId,
    deviceType,
    checkPointId,
    buildingNameDesc: building = '',
    buildingFloorNameDesc: floor = '',
  } = device;
  return {
    id,
    id2,
    deviceId,
    deviceType,
    checkPointId,
    name: device.deviceSysName ?? '',
    qrNo: device.qrNo ?? '',
    picture: device.imgUrl ?? '',
    pointQrNo: device.pointQrNo ?? '',
    building,
    floor,
    place: building + floor + (device.pointLocation ?? ''),
    ...endsOf(device),
    limits: limitsOf(device),
    row: device,
  };
}

/** The device for its own screen, which shows nothing but the value of a device whose sensor has no ID. */
export function waterDetail(device: WaterDevice): DeviceView<WaterDevice> {
  // One end with an ID is enough to keep the full view. Otherwise signal, connection, battery and
  // condition are dropped.
  const view = waterView(device);
  return view.sensors.some(({ no }) => no) ? view : { ...view, states: view.states.map(({ value }) => ({ value })) };
}

/**
 * Sets the condition after `waterDetail`, so the leak state is shown even if the sensor has no ID.
 * The backend's description takes precedence here, and codes above 2 are faults too.
 */
export function immersionDetail(device: WaterDevice): DeviceView<WaterDevice> {
  const view = waterDetail(device);
  const condition = leakOf(device.leakMonitorStatus, device.leakMonitorStatusDesc);
  return { ...view, states: view.states.map((state) => ({ ...state, condition })) };
}

/** For a double-ended gauge, each record belongs to one of the two sensors. */
function sensorOf({ deviceType, waterTerminalId, sensorNo }: WaterRecord): SensorNumber | undefined {
  // Terminal 0 is the supply end and a positive number the system end. Without a terminal the
  // sensor of a double-ended gauge is unknown, so none is returned.
  if (deviceType !== DeviceType.bothWaterGage) return { label: '传感器ID', no: sensorNo };
  if (waterTerminalId == null) return undefined;
  return { label: waterTerminalId > 0 ? '系统端传感器ID' : '供水端传感器ID', no: sensorNo };
}

function valueLabel({ deviceType, waterTerminalId }: WaterRecord): string {
  if (deviceType === DeviceType.bothWaterGage) return waterTerminalId === 0 ? '供水端' : '系统端';
  return deviceType === DeviceType.waterTank ? '液位' : '压力';
}

function reportedBy(record: WaterRecord): SensorState {
  return {
    signal: knownText(record.signalIntensityDesc),
    isOnline: onlineOf(record.deviceStatus),
    battery: fromHundredths(record.electricQuantity),
  };
}

const monitorTones: Record<number, Tone> = { 1: 'normal', 2: 'fault', 3: 'info' };

/**
 * A code without an entry in `monitorTones` still gets a state, but one without a tone.
 */
const monitorOf = (status: number | undefined): StateText | undefined =>
  status == null ? undefined : { text: watergageText(status, 'monitorStatus'), tone: monitorTones[status] };

export function gaugeRecord(record: WaterRecord): DeviceRecord {
  const { id, createTimeDesc: time, presentValue, minValue, maxValue, unit, monitorStatus, electricQuantity } = record;
  const level = levelOf(presentValue, minValue, maxValue);
  // Unlike in the device list, a low reading in a record is 'info': with limits of 10 and 90, 0 is
  // 'info' and 91 is 'fault'.
  const tone = level ? ({ high: 'fault', low: 'info' } as const)[level] : 'normal';
  const text = `${valueLabel(record)}：${watergageText(presentValue, 'value', unit)}`;
  return {
    id,
    time,
    sensor: sensorOf(record),
    state: {
      value: presentValue == null ? undefined : { text, tone },
      condition: monitorOf(monitorStatus),
      ...reportedBy(record),
    },
    isNormal: monitorStatus === 1 && electricQuantity === full,
  };
}

/**
 * The leak is the main condition, and the sensor status takes its place if there is no leak state.
 * In that case `troubles` stays empty, since the status is already shown. A reading of '00' is
 * normal; other known readings are faults.
 */
export function immersionRecord(record: WaterRecord): DeviceRecord {
  const { id, createTimeDesc: time, sensorNo, leakMonitorStatus, monitorStatus, electricQuantity } = record;
  const value = knownText(record.presentValueDesc);
  const leak = leakOf(leakMonitorStatus);
  const monitored = monitorOf(monitorStatus);
  return {
    id,
    time,
    sensor: { label: '传感器ID', no: sensorNo },
    state: {
      value: value ? { text: `监测值 ${value}`, tone: value === '00' ? 'normal' : 'fault' } : undefined,
      condition: leak ?? monitored,
      // Avoids showing "正常" twice.
      troubles: leak && monitored && monitored.text !== leak.text ? [monitored] : [],
      ...reportedBy(record),
    },
    isNormal: leakMonitorStatus === 1 && electricQuantity === full,
  };
}
