import { EventfulKind, alarmCount, eventColors, faultCount, offlineCount, searchByPoint, searchBySensor } from './device-kind';

export const smoke: EventfulKind = {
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
  searches: [searchByPoint('checkPointQrNo'), searchBySensor('sensorId')],
  events: {
    types: [
      { name: '报警', key: 'smokeNum', color: eventColors.alarm, code: 1 },
      { name: '离线', key: 'offLine', color: eventColors.offline, code: 21 },
      { name: '电量低', key: 'lowPower', color: eventColors.battery, code: 4 },
      { name: '故障', key: 'sensorFault', color: eventColors.low, code: 5 },
    ],
    startAngle: 0,
    hasPlaces: true,
    filters: [
      {
        name: '类型',
        chips: [
          { text: '全部' },
          { text: '报警', filter: { leakMonitorStatuss: [1] } },
          { text: '离线', filter: { leakMonitorStatuss: [21] } },
          { text: '电量低', filter: { leakMonitorStatuss: [4] } },
          { text: '故障', filter: { leakMonitorStatuss: [5] } },
        ],
      },
      {
        name: '状态',
        chips: [
          { text: '已恢复', filter: { recoverStatus: 1 } },
          { text: '未恢复', filter: { recoverStatus: 2 } },
        ],
      },
    ],
    opened: { byMessage: 'smokeDeviceId', byScreen: 'id' },
  },
};
