/*
 * Describes electrical fire devices, with the screens for managing them and their event list. The
 * table of event types supplies the chart and the type chips, and its keys also give the device
 * counters their colours. This kind has no home page card, and its messages open nothing when
 * tapped.
 */
import { MonitoredKind, StateChip, searchByPoint, searchBySensor } from './device-kind';

/**
 * The order is that of the chart and of the type chips. `counterColor` finds a row by `key`, so
 * the counter with `leakageEventCount` turns #e60001, while `deviceTotal` matches no row and gets
 * no colour.
 */
const types = [
  { name: '漏电流', key: 'leakageEventCount', color: '#e60001', code: 1 },
  { name: '温度', key: 'tempEventCount', color: '#51bafc', code: 2 },
  { name: '故障', key: 'faultEventCount', color: '#fe9542', code: 3 },
  { name: '离线', key: 'offLineCount', color: '#e0e0e0', code: 4 },
];

/**
 * Shared by the device chips and the event type filter. The counter for all devices refers to it
 * by its text, so `chip: '全部'` must change along with it.
 */
const all: StateChip = { text: '全部' };

/**
 * With `isOpenToAll`, `editPermission` guards only unbinding. Devices are filtered by two separate
 * fields: `workStatus` for online or offline, `deviceStatus` for normal or faulty. The events name
 * no `total`, so the four counts are added up: 3, 1, 0 and 2 would show 6.
 */
export const electricalFire: MonitoredKind = {
  app: {
    id: 6,
    text: '电气火灾',
    href: '/electrical-fire',
    name: undefined,
    permission: undefined,
    svg: 'assets/svg/homebar/electrical-fire.svg',
    img: 'assets/img/solveMethod/electricFire_icon.png',
  },
  card: undefined,
  messages: { type: 10, name: '电气火灾通知', icon: undefined, rank: undefined, filter: undefined, opensNothing: true },
  linkedAs: undefined,
  deviceTypes: [10],
  sendsSingleType: true,
  handling: {
    code: 10,
    page: 'electric-event-hand',
    hasOwnScreen: true,
    ownId: 'deviceId',
    handled: 'handleStatus',
    lists: 'ElectricalAlarmEventPage',
  },
  editPermission: 'electrical_fire_edit',
  searches: [searchByPoint(), searchBySensor()],
  devices: {
    titles: {
      list: '电气火灾',
      information: '设备信息',
      binding: '绑定电气火灾',
      bound: '绑定成功',
      change: '修改信息',
      place: '设备位置',
    },
    screens: {
      list: '/electrical-fire',
      information: '/electric-edit-list',
      detail: '/electric-device-details',
      editing: '/edit-device-detail',
      binding: '/electric-bind-device',
      unbinding: '/electrical-delete',
    },
    shownBy: { list: 'ElectricalFirePage', detail: 'ElectricDeviceDetailsPage' },
    counters: [
      { text: '总设备数', key: 'deviceTotal', chip: '全部' },
      { text: '漏电流', key: 'leakageEventCount' },
      { text: '温度', key: 'tempEventCount' },
      { text: '故障', key: 'faultEventCount' },
    ],
    chips: [
      all,
      { text: '在线', filter: { workStatus: 1 } },
      { text: '离线', filter: { workStatus: 2 } },
      { text: '正常', filter: { deviceStatus: 1 } },
      { text: '故障', filter: { deviceStatus: 2 } },
    ],
    isOpenToAll: true,
  },
  events: {
    screen: '/electrical-alarm-event',
    types,
    startAngle: 90,
    hasPlaces: true,
    filters: [
      { name: '事件类型', chips: [all, ...types.map(({ name, code }) => ({ text: name, filter: { eventType: code } }))] },
      {
        name: '事件状态',
        chips: [
          { text: '已恢复', filter: { recoverStatus: 1 } },
          { text: '未恢复', filter: { recoverStatus: 2 } },
        ],
      },
      {
        name: '事件处理',
        chips: [
          { text: '已处理', filter: { handleStatus: 1 } },
          { text: '未处理', filter: { handleStatus: 2 } },
        ],
      },
    ],
    opened: { byMessage: 'id' },
  },
};
