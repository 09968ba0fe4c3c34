import { DeviceKind, alarmCount, offlineCount } from './device-kind';

export const acoustoOptic: DeviceKind = {
  app: {
    id: 28,
    text: '声光报警',
    href: '/acousto-device',
    name: 'acousto-optic',
    permission: 'linkage_manage_view',
    svg: 'assets/svg/homebar/notice.svg',
  },
  card: { name: '声光报警', counts: [alarmCount('failDevice'), offlineCount()] },
  messages: {
    type: 15,
    name: '声光报警',
    icon: 'news-a10.png',
    filterName: '声光报警',
    rank: 8,
    events: '/acousto-event',
    devices: '/acousto-device',
  },
  deviceTypes: [20],
  handling: { code: 7, page: 'acousto-handling', ownId: 'linkageDeviceId', handled: 'confirm', lists: 'acoustoEventPage' },
};
