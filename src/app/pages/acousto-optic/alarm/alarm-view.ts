/*
 * Turns alarms and linked devices from the backend into the rows that the device lists display.
 * `alarmView` serves the alarm lists, `linkedView` a linked device, and `linkedFormView` builds on
 * the latter for the alarm form. Each row keeps its source object in `row`, which the state
 * functions and the form read later.
 */
import { DeviceView, StateText } from '@app/components/devices/device-view';
import { acoustoOptic } from '@app/kinds/acousto-optic';
import { LinkageDevice, LinkedDevice } from '@app/services/acousto-optics.service';

export type AlarmView = DeviceView<LinkageDevice>;
export type LinkedView = DeviceView<LinkedDevice>;

type Placed = Pick<LinkageDevice, 'buildingName' | 'floorName' | 'pointLocation'>;

/**
 * Missing parts become empty strings, so building "A" and floor "1F" without a point give the
 * place "A1F", never "undefined".
 */
function placeOf({ buildingName, floorName, pointLocation }: Placed) {
  const [building, floor, spot] = [buildingName, floorName, pointLocation].map((part) => part ?? '');
  return { building, floor, place: building + floor + spot };
}

/**
 * Silencing sends `sountAction: 1`; only the value 2 counts as sounding, so a missing value means
 * silent.
 */
export const isSounding = ({ row }: AlarmView): boolean => row.sountAction === 2;

export function alarmView(alarm: LinkageDevice): AlarmView {
  const { id, deviceId, sensorId, signalValue = 0, deviceState } = alarm;
  return {
    id,
    deviceId,
    deviceType: acoustoOptic.deviceTypes[0],
    name: alarm.deviceName ?? '',
    qrNo: alarm.deviceQrNo ?? '',
    picture: alarm.imgUrl ?? '',
    pointQrNo: alarm.checkPointQrNo ?? '',
    ...placeOf(alarm),
    sensors: [{ label: '传感器ID', no: sensorId }],
    states: [{ signal: String(signalValue), isOnline: deviceState === 1 }],
    colon: '：',
    row: alarm,
  };
}

const unknown: StateText = { text: '/' };
const states: Record<number, StateText | undefined> = {
  1: { text: '正常', tone: 'normal' },
  2: { text: '异常', tone: 'fault' },
};

/**
 * Accepts a number or numeric text: "2" gives 异常. A missing status becomes NaN or 0, finds no
 * entry and shows "/".
 */
export const stateFilter = ({ row }: LinkedView): StateText => states[Number(row.iotStatus)] ?? unknown;

/** Returns the list row of a device that triggers an alarm. Its heading shows the ID of the check point. */
export function linkedView(device: LinkedDevice): LinkedView {
  // The numbers use `||`, so an empty `qrNo` falls back to `deviceQrNo`; the name uses `??` and
  // keeps an empty text.
  return {
    id: device.id,
    deviceId: device.id,
    deviceType: 0,
    name: device.deviceName ?? '',
    qrNo: device.qrNo || device.deviceQrNo || '',
    picture: device.imgUrl ?? '',
    pointQrNo: device.pointQrNo || device.checkPointQrNo || '',
    ...placeOf(device),
    sensors: [{ label: '传感器ID', no: device.sensorNo }],
    states: [],
    isKnownByPoint: true,
    colon: '：',
    row: device,
  };
}

/** Returns the row of a device in the form of an alarm, with all IDs and the state of the device. */
export function linkedFormView(device: LinkedDevice): LinkedView {
  // The device number is read from this view for the 设备ID line, since the returned row blanks its
  // own `qrNo`.
  const view = linkedView(device);
  // Here there are just two outcomes: a status other than 1, even a missing one, shows 异常, not
  // "/".
  const state = states[device.iotStatus === 1 ? 1 : 2]!;
  // The spread must come first, or the general values would replace those of the form.
  return {
    ...view,
    isKnownByPoint: false,
    qrNo: '',
    sensors: [{ label: '设备ID', no: view.qrNo }, ...view.sensors],
    states: [{ value: { ...state, text: `状态：${state.text}` } }],
    place: `地址：${view.place}`,
  };
}
