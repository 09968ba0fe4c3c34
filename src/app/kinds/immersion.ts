import { DeviceKind, alarmCount, faultCount, offlineCount, searchByName, searchByPoint, searchBySensor } from './device-kind';

export const immersion: DeviceKind = {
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
  handling: { code: 3, page: 'immersion-handling', ownId: 'waterId', handled: 'eventHandleTime', lists: 'immersionEventPage' },
  editPermission: 'waterImmersion_manage_edit',
  searches: [searchByName(), searchByPoint(), searchBySensor()],
};
