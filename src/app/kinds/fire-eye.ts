import { DeviceKind } from './device-kind';

export const fireEye: DeviceKind = {
  app: {
    id: 31,
    text: 'Nerolux',
    href: '/eye-list',
    name: 'fire-eye',
    permission: 'fireEye_manage_view',
    svg: 'assets/svg/homebar/eye-of-fire.svg',
  },
  card: {
    name: 'Nerolux',
    counts: [
      { text: '火焰', key: 'flameCount' },
      { text: '烟雾', key: 'smokeCount' },
      { text: '遮挡', key: 'occlusionCount' },
      { text: '故障', key: 'faultEventCount' },
    ],
  },
  messages: { type: -2, name: '火眼通知', icon: 'news-eye-fire.png', rank: 9 },
  deviceTypes: [6],
  handling: {
    code: 6,
    page: 'fireeye-handling',
    ownId: 'fireEyeDeviceId',
    handled: 'eventHandleTime',
    lists: 'fireeyeEventPage',
  },
};
