import { MonitoredKind, alarmCount, faultCount, offlineCount, searchByName, searchByPoint, searchBySensor } from './device-kind';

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
    filterName: '水浸通知',
    rank: 3,
    events: '/immersion-event',
    devices: '/immersion-list',
  },
  deviceTypes: [3],
  handling: 3,
  editPermission: 'waterImmersion_manage_edit',
  searches: [searchByName(), searchByPoint(), searchBySensor()],
  devices: {
    titles: { list: '智能水浸', information: '水浸设备信息', binding: '绑定水浸设备' },
    screens: {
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
    ring: [
      { name: '离线', key: 'offLine', color: '#e0e0e0' },
      { name: '电量低', key: 'lowPower', color: '#fd9541' },
      { name: '漏水', key: 'leak', color: '#51bafc' },
    ],
  },
};
