/*
 * Describes smoke detectors, with the screens for managing them, filters for devices and records,
 * and the event list. One table of event types supplies the chart, the ring of a device and the
 * type chips. The same chips serve the device list, the records and the events, so a changed code
 * affects all three.
 */
import {
  MonitoredKind,
  StateChip,
  alarmCount,
  eventColors,
  faultCount,
  offlineCount,
  searchByPoint,
  searchBySensor,
} from './device-kind';

/**
 * The order is that of the chart, the ring and the chips. Counters look up their colour here by
 * `key`: `sensorFault` gives #51bafc.
 */
const types = [
  { name: '报警', key: 'smokeNum', color: eventColors.alarm, code: 1 },
  { name: '离线', key: 'offLine', color: eventColors.offline, code: 21 },
  { name: '电量低', key: 'lowPower', color: eventColors.battery, code: 4 },
  { name: '故障', key: 'sensorFault', color: eventColors.low, code: 5 },
];

/**
 * Target of the 设备总数 counter, which finds it by its text.
 */
const all: StateChip = { text: '全部' };
/**
 * Only the device list offers this chip; 7 is a device state without an event type, so it isn't
 * part of the table above.
 */
const normal: StateChip = { text: '正常', filter: { leakMonitorStatuss: [7] } };
/**
 * Turns 离线 into a chip with `leakMonitorStatuss: [21]`. The counters refer to these chips by name,
 * so renaming a type means changing `chip` there.
 */
const typeChips: StateChip[] = types.map(({ name, code }) => ({ text: name, filter: { leakMonitorStatuss: [code] } }));

/**
 * `ringAngle: 0` must be given, since the ring would otherwise start at 180 degrees. Handling uses
 * code 11 while the device registry uses 19, so the two can't be swapped. Messages open the event
 * list with `smokeDeviceId`, other screens with `id` instead of the default `recordId`.
 */
export const smoke: MonitoredKind = {
  app: {
    id: 8,
    text: '智能烟感',
    href: '/smoke-list',
    name: 'smoke-detector',
    permission: 'smoke_manage_view',
    svg: 'assets/svg/homebar/smoke.svg',
    img: 'assets/img/smoke.png',
  },
  card: { name: '智能烟感', counts: [alarmCount('smokeNum'), offlineCount(), faultCount('sensorFault')] },
  messages: {
    type: 9,
    name: '烟感通知',
    icon: 'news-a9.png',
    filter: { text: '智能烟感', place: 5 },
    rank: 4,
  },
  linkedAs: '智能烟感',
  deviceTypes: [19],
  handling: { code: 11, page: 'smoke-handling', ownId: 'smokeDeviceId', handled: 'confirm', lists: 'smokeEventPage' },
  editPermission: 'smoke_manage_edit',
  searches: [searchByPoint('checkPointQrNo'), searchBySensor('sensorId')],
  devices: {
    titles: { list: '智能烟感', information: '烟感设备信息', binding: '绑定烟感设备' },
    screens: {
      list: '/smoke-list',
      information: '/smoke-info',
      detail: '/smoke-detail',
      editing: '/edit-smoke',
      binding: '/add-smoke',
      unbinding: '/delete-smoke',
      records: '/smoke-single-event',
    },
    shownBy: { list: 'SmokeDeviceListPage', detail: 'SmokeDetailPage' },
    counters: [
      { text: '设备总数', key: 'deviceTotal', chip: '全部' },
      { text: '报警', key: 'smokeNum', chip: '报警' },
      { text: '故障', key: 'sensorFault', chip: '故障' },
      { text: '电量低', key: 'lowPower', chip: '电量低' },
      { text: '离线', key: 'offLine', chip: '离线' },
    ],
    chips: [all, normal, ...typeChips],
    recordChips: [all, ...typeChips],
    ring: types,
    ringAngle: 0,
    recordsOfBinding: true,
  },
  events: {
    screen: '/smoke-event',
    types,
    startAngle: 0,
    hasPlaces: true,
    filters: [
      { name: '类型', chips: [all, ...typeChips] },
      {
        name: '状态',
        chips: [
          { text: '已恢复', filter: { recoverStatus: 1 } },
          { text: '未恢复', filter: { recoverStatus: 2 } },
        ],
      },
    ],
    opened: { byMessage: 'smokeDeviceId', byScreen: 'id' },
  },
};
