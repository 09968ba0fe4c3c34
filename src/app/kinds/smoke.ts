import { DeviceKind, alarmCount, faultCount, offlineCount } from './device-kind';

export const smoke: DeviceKind = {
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
    filterName: '智能烟感',
    rank: 4,
    events: '/smoke-event',
    devices: '/smoke-list',
  },
  deviceTypes: [19],
  handling: { code: 11, page: 'smoke-handling', ownId: 'smokeDeviceId', handled: 'confirm', lists: 'smokeEventPage' },
  editPermission: 'smoke_manage_edit',
};
