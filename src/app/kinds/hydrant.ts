import { DeviceKind, alarmCount, faultCount, offlineCount } from './device-kind';

export const hydrant: DeviceKind = {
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
    filterName: '智能消火栓',
    rank: 7,
    events: '/fire-hydrant-event',
    devices: '/fire-hydrant-list',
  },
  deviceTypes: [8],
  handling: { code: 8, page: 'hydrant-handling', ownId: 'waterId', handled: 'eventHandleTime', lists: 'hydrantEventPage' },
  editPermission: 'hydrant_manage_edit',
};
