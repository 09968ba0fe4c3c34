import { DeviceKind, alarmCount, faultCount, supervisoryCount } from './device-kind';

export const fireAlarm: DeviceKind = {
  app: {
    id: 4,
    text: '火警主机',
    href: '/fire-list',
    name: 'fire-alarm',
    permission: 'fire_manage_view',
    svg: 'assets/svg/homebar/fire-alarm.svg',
    img: 'assets/img/solveMethod/fire_icon.png',
  },
  card: {
    name: '火警主机',
    counts: [alarmCount('fireSum', '火警'), faultCount('faultSum', '故障'), supervisoryCount('monitorSum')],
  },
  messages: { type: -1, name: '火警通知', icon: 'news-a1.png', filterName: '火警主机', rank: 5, events: '/fire-engine' },
  deviceTypes: [],
  handling: { code: 4, page: 'fire-handling', ownId: 'fireAlarmDeviceId', handled: 'confirms', lists: 'FireListPage' },
};
