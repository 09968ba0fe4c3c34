/*
 * Describes the water pressure gauges as plain data that satisfies `MonitoredKind`: the home
 * entry, the card counts, the message group, the searches and the device screens. Nothing here
 * runs by itself except the small factory calls that build counts and searches while the module
 * loads. The counters, the list chips and the record chips are tied together by their Chinese
 * texts and status codes, so a change to one of them usually concerns the others.
 */
import { MonitoredKind, alarmCount, faultCount, offlineCount, searchByName, searchByPoint, searchBySensor } from './device-kind';

/**
 * The `chip` of each counter repeats the `text` of an entry in `chips`, so rename both together:
 * `superHigh` names 超高, whose filter is `monitorStatuss: [2]`. Low battery is filtered differently
 * in the two chip lists: `electricQuantityStatus: 2` for devices, but `electricQuantitys: [2]` for
 * records.
 */
export const waterGauge: MonitoredKind = {
  app: {
    id: 10,
    text: '水压监测',
    href: '/watergage-list',
    name: 'watergage',
    permission: 'water_gage_manage_view',
    svg: 'assets/svg/homebar/water-gage.svg',
    img: 'assets/img/solveMethod/watergage_icon.png',
  },
  card: { name: '水压监测', counts: [alarmCount('alarmEvent'), offlineCount(), faultCount('faultEvent')] },
  messages: {
    type: -3,
    name: '水压通知',
    icon: 'news-a7.png',
    filterName: '水压监测',
    rank: 2,
    events: '/alarm-event',
    devices: '/watergage-list',
  },
  // A gauge in a pipe, one in a tank, and one at both ends of a pipe.
  deviceTypes: [2, 13, 14],
  handling: 2,
  editPermission: 'water_gage_manage_edit',
  searches: [searchByName(), searchByPoint(), searchBySensor()],
  devices: {
    titles: { list: '水压监测', information: '水压设备信息', binding: '绑定水压设备' },
    screens: {
      detail: '/watergage-detail',
      editing: '/edit-watergage',
      binding: '/add-watergage',
      unbinding: '/delete-watergage',
      records: '/single-event',
      limits: '/historical-standard',
    },
    shownBy: { list: 'WatergageListPage', detail: 'WatergageDetailPage' },
    counters: [
      { text: '总表数', key: 'waterTotal', chip: '全部' },
      { text: '离线', key: 'offLine', chip: '离线' },
      { text: '超高', key: 'superHigh', chip: '超高' },
      { text: '超低', key: 'ultralow', chip: '超低' },
      { text: '电量低', key: 'lowPower', chip: '电量低' },
    ],
    chips: [
      { text: '全部' },
      { text: '正常', filter: { monitorStatuss: [1], deviceStatuss: [1] } },
      { text: '超高', filter: { monitorStatuss: [2] } },
      { text: '超低', filter: { monitorStatuss: [3] } },
      { text: '电量低', filter: { electricQuantityStatus: 2 } },
      { text: '在线', filter: { deviceStatuss: [1] } },
      { text: '离线', filter: { deviceStatuss: [2] } },
    ],
    recordChips: [
      { text: '全部' },
      { text: '超高', filter: { monitorStatuss: [2] } },
      { text: '超低', filter: { monitorStatuss: [3] } },
      { text: '电量低', filter: { electricQuantitys: [2] } },
      { text: '离线', filter: { deviceStatuss: [2] } },
    ],
    limitsPermission: 'water_gage_manage_edit_value',
  },
};
