import { DeviceKind, alarmCount, faultCount, offlineCount, searchByName, searchByPoint, searchBySensor } from './device-kind';

export const waterGauge: DeviceKind = {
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
  handling: { code: 2, page: 'water-handling', ownId: 'waterId', handled: 'eventHandleTime', lists: 'waterEventPage' },
  editPermission: 'water_gage_manage_edit',
  searches: [searchByName(), searchByPoint(), searchBySensor()],
};
