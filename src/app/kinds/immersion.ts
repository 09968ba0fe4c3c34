/*
 * Describes water immersion sensors, with the screens for managing them, filters for devices and
 * records, and the event list. Three event types are defined once and used in the ring of a device
 * and in the chart of all events, in a different order. Some have one colour for charts and
 * another for lists and counters, so check both uses before changing one.
 */
import {
  MonitoredKind,
  alarmCount,
  eventColors,
  faultCount,
  offlineCount,
  searchByName,
  searchByPoint,
  searchBySensor,
} from './device-kind';

/**
 * Has no `listColor`, so lists and counters use the chart's colour as well.
 */
const lowPower = { name: '电量低', key: 'lowPower', color: eventColors.battery, code: 3 };
/**
 * Blue in charts but red in lists. The 漏水 counter is red too, since `counterColor` prefers
 * `listColor` (#fb4142) to `color` (#51bafc).
 */
const leak = { name: '漏水', key: 'leak', color: eventColors.low, listColor: eventColors.alarm, code: 5 };
/**
 * Red in the chart of events and grey in lists. The ring below overrides `color` in a copy, which
 * leaves the chart's red untouched.
 */
const offline = { name: '离线', key: 'offLine', color: eventColors.alarm, listColor: eventColors.offline, code: 4 };

/**
 * Each counter names a chip, so tapping 漏水 applies `leakMonitorStatuss: [2]`; the records of one
 * device filter the same state with the single value `leakMonitorStatus: 2`. In the event filter,
 * types and recovery share one row of chips, so only one of them can be chosen at a time.
 */
export const immersion: MonitoredKind = {
  app: {
    id: 11,
    text: '水浸监测',
    href: '/immersion-list',
    name: 'water-immersion',
    permission: 'waterImmersion_manage_view',
    svg: 'assets/svg/homebar/water-immersion.svg',
    img: 'assets/img/icons/waterLogging.png',
  },
  card: { name: '智能水浸', counts: [alarmCount('alarmEvent'), offlineCount(), faultCount('faultEvent')] },
  messages: {
    type: 7,
    name: '智能水浸',
    icon: 'news-a5.png',
    filter: { text: '水浸通知', place: 2 },
    rank: 3,
  },
  linkedAs: '水浸',
  deviceTypes: [3],
  handling: { code: 3, page: 'immersion-handling', ownId: 'waterId', handled: 'eventHandleTime', lists: 'immersionEventPage' },
  editPermission: 'waterImmersion_manage_edit',
  searches: [searchByName(), searchByPoint(), searchBySensor()],
  devices: {
    titles: { list: '智能水浸', information: '水浸设备信息', binding: '绑定水浸设备' },
    screens: {
      list: '/immersion-list',
      information: '/immersion-info',
      detail: '/immersion-detail',
      editing: '/edit-immersion',
      binding: '/add-immersion',
      unbinding: '/delete-immersion',
      records: '/immersion-single-event',
    },
    shownBy: { list: 'ImmersionListPage', detail: 'ImmersionDetailPage' },
    counters: [
      { text: '总表数', key: 'deviceTotal', chip: '全部' },
      { text: '漏水', key: 'leak', chip: '漏水' },
      { text: '电量低', key: 'lowPower', chip: '电量低' },
      { text: '离线', key: 'offLine', chip: '离线' },
    ],
    chips: [
      { text: '全部' },
      { text: '正常', filter: { leakMonitorStatuss: [1] } },
      { text: '漏水', filter: { leakMonitorStatuss: [2] } },
      { text: '电量低', filter: { electricQuantityStatus: 2 } },
      { text: '离线', filter: { deviceStatuss: [2] } },
    ],
    recordChips: [
      { text: '全部' },
      { text: '离线', filter: { deviceStatuss: [2] } },
      { text: '在线', filter: { deviceStatuss: [1] } },
      { text: '电量低', filter: { electricQuantitys: [2] } },
      { text: '漏水', filter: { leakMonitorStatus: 2 } },
    ],
    idLength: 40,
    ring: [{ ...offline, color: eventColors.offline }, lowPower, leak],
    ringNeedsId: true,
  },
  events: {
    screen: '/immersion-event',
    types: [lowPower, leak, offline],
    total: 'waterTotal',
    startAngle: 90,
    hasPlaces: true,
    filters: [
      {
        name: '状态',
        chips: [
          { text: '全部' },
          { text: '已恢复', filter: { recoverStatuss: [1] } },
          { text: '未恢复', filter: { recoverStatuss: [0] } },
          { text: '漏水', filter: { eventTypes: [5] } },
          { text: '电量低', filter: { eventTypes: [1] } },
          { text: '离线', filter: { eventTypes: [4] } },
        ],
      },
    ],
    opened: { byMessage: 'recordId' },
  },
};
