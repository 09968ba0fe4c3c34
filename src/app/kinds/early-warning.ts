import { DeviceKind } from './device-kind';

export const earlyWarning: DeviceKind = {
  app: {
    id: 20,
    text: '极早期预警',
    href: '/vesa-event',
    name: 'early-warn',
    permission: 'vesa_manage_view',
    svg: 'assets/svg/homebar/very-early.svg',
    img: 'assets/img/solveMethod/veryEarly_icon.png',
  },
  card: {
    name: '极早期预警',
    counts: [
      { text: '火警2', key: 'fireAlarm2Total' },
      { text: '火警1', key: 'fireAlarm1Total' },
      { text: '行动', key: 'actionTotal' },
      { text: '警告', key: 'alarmTotal' },
      { text: '故障', key: 'faultTotal' },
    ],
  },
  messages: { type: 13, name: '极早期预警', icon: 'news-a8.png', filterName: '极早期预警', rank: 6, events: '/earl-stage' },
  deviceTypes: [],
  handling: { code: 5, page: 'early-handling', ownId: 'vesaDeviceId', handled: 'confirm', lists: 'earlyEventPage' },
};
