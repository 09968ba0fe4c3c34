/*
 * Describes fire hydrants, with the screens for managing them, filters for devices and records,
 * and the event list. Counters above the device list either name a chip or bring their own filter
 * where no chip fits. The device list, the records of one device and the events use different
 * request fields for similar states, so a filter can't simply be moved from one to another.
 */
import { MonitoredKind, alarmCount, eventColors, faultCount, offlineCount, searchByPoint, searchBySensor } from './device-kind';

/**
 * Shared event colours; 撞击损坏 takes the one called `low`.
 */
const { alarm, low, offline } = eventColors;
/**
 * Used for faults in the chart and, through `counterColor`, for the 故障 counter. The home page card
 * gets its fault colour from `faultCount` instead.
 */
const fault = '#D7C602';
/**
 * The same value that `faultCount` uses for faults on the home page; in this event list it marks
 * low battery.
 */
const battery = '#FFA347';

/**
 * Filter of the 正常 chip, which asks for the good value of six fields together. The counters select
 * the other values: 报警 sends `alarmEvents` 2 to 5, whereas this sends 1. When a new kind of
 * trouble gets its own field, add the good value here, or 正常 may include devices that have it.
 */
const allWell = {
  faultStatus: 1,
  alarmEvents: [1],
  impactDamages: [1],
  faultEvents: [1],
  electricQuantityStatus: 1,
  deviceStatuss: [1],
};

/**
 * The counters 正常, 离线 and 低电量 find their chip by its text, so both texts must stay equal. 正常 needs
 * its own colour because no event type has the key `normal`. The events have a single filter that
 * mixes types with recovery, so a user can choose 低压 or 未恢复, but not both. The total comes from
 * `waterTotal` and isn't added up from the counts.
 */
export const hydrant: MonitoredKind = {
  app: {
    id: 9,
    text: '消火栓',
    href: '/fire-hydrantn-map',
    name: 'fire-hydrant',
    permission: 'hydrant_manage_view',
    svg: 'assets/svg/homebar/hydrant.svg',
    img: 'assets/img/solveMethod/hydrant.png',
  },
  card: { name: '智能消火栓', counts: [alarmCount('alarmEvent'), offlineCount(), faultCount('faultEvent')] },
  messages: {
    type: 8,
    name: '智能消火栓',
    icon: 'news-a11.png',
    filter: { text: '智能消火栓', place: 6 },
    rank: 7,
  },
  linkedAs: '智能消火栓',
  deviceTypes: [8],
  sendsSingleType: true,
  handling: { code: 8, page: 'hydrant-handling', ownId: 'waterId', handled: 'eventHandleTime', lists: 'hydrantEventPage' },
  editPermission: 'hydrant_manage_edit',
  searches: [searchByPoint(), searchBySensor()],
  devices: {
    titles: { list: '智能消火栓', information: '编辑', binding: '绑定' },
    screens: {
      list: '/fire-hydrant-list',
      information: '/fire-hydran-edit',
      detail: '/fire-hydrant-detail',
      editing: '/edit-fire-hydran',
      binding: '/fire-hydran-add',
      unbinding: '/fire-hydran-delete',
      records: '/fire-alarm-event',
      limits: '/fire-hydrant-history',
    },
    shownBy: { list: 'FireHydrantListPage', detail: 'FireHydrantDetailPage' },
    counters: [
      { text: '正常', key: 'normal', chip: '正常', color: '#00f500' },
      { text: '报警', key: 'alarmEvent', filter: { alarmEvents: [2, 3, 4, 5] } },
      { text: '撞击损坏', key: 'impactDamage', filter: { impactDamages: [2, 3] } },
      { text: '故障', key: 'faultEvent', filter: { faultEvents: [2, 3] } },
      { text: '离线', key: 'offLine', chip: '离线' },
      { text: '低电量', key: 'lowPower', chip: '低电量' },
    ],
    chips: [
      { text: '全部' },
      { text: '低电量', filter: { electricQuantityStatus: 2 } },
      { text: '低压', filter: { monitorStatuss: [3] } },
      { text: '高压', filter: { monitorStatuss: [2] } },
      { text: '故障', filter: { faultStatus: 2 } },
      { text: '正常', filter: allWell },
      { text: '在线', filter: { deviceStatuss: [1] } },
      { text: '离线', filter: { deviceStatuss: [2] } },
    ],
    recordChips: [
      { text: '全部' },
      { text: '超高', filter: { monitorStatuss: [2] } },
      { text: '超低', filter: { monitorStatuss: [3] } },
      { text: '电量低', filter: { electricQuantitys: [2] } },
      { text: '离线', filter: { deviceStatuss: [2] } },
      { text: '漏水', filter: { leakMonitorStatus: 2 } },
      { text: '取水', filter: { leakMonitorStatus: 3 } },
      { text: '撞击', filter: { strikeMonitorStatus: 2 } },
      { text: '撞击传感器', filter: { strikeMonitorStatus: 4 } },
      { text: '开盖', filter: { openCoverStatus: 2 } },
      { text: '漏水传感器故障', filter: { leakMonitorStatus: 4 } },
    ],
    isOnMap: true,
    firstPeriod: '本周',
    hasHandlingFilter: true,
    limitsPermission: 'hydrant_manage_edit_value',
  },
  events: {
    screen: '/fire-hydrant-event',
    types: [
      { name: '报警', key: 'alarmEvent', color: alarm },
      { name: '撞击损坏', key: 'impactDamage', color: low },
      { name: '故障', key: 'faultEvent', color: fault },
      { name: '离线', key: 'offLine', color: offline, code: 4 },
      { name: '低电量', key: 'lowPower', color: battery, code: 3 },
    ],
    total: 'waterTotal',
    startAngle: 180,
    hasPlaces: true,
    filters: [
      {
        name: '状态',
        chips: [
          { text: '全部' },
          { text: '低电量', filter: { eventTypes: [1] } },
          { text: '低压', filter: { eventTypes: [3] } },
          { text: '高压', filter: { eventTypes: [2] } },
          { text: '故障', filter: { faultStatus: 2 } },
          { text: '离线', filter: { eventTypes: [4] } },
          { text: '已恢复', filter: { recoverStatus: 1 } },
          { text: '未恢复', filter: { recoverStatus: 0 } },
        ],
      },
    ],
    opened: { byMessage: 'recordId' },
  },
};
