/*
 * Describes acousto-optic alarm devices as one plain data record, from the app entry and home page
 * card to the messages and the event list. It has no `devices` part, so it declares no screens for
 * listing or binding them. Filters in the event list wait for "确定", except the handling filter,
 * which a tap applies at once.
 */
import { DeviceKind, alarmCount, eventColors, handlingFilter, offlineCount, searchByPoint, searchBySensor } from './device-kind';

/**
 * The last event filter copies `handlingFilter` and then replaces its `chips`, so `chips` has to
 * follow the spread. After taps on 报警 and 已处理, `handleStatus: 1` applies at once while `eventType:
 * 2` still waits.
 */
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
    filter: { text: '声光报警', place: 7 },
    rank: 8,
  },
  linkedAs: undefined,
  deviceTypes: [20],
  handling: { code: 7, page: 'acousto-handling', ownId: 'linkageDeviceId', handled: 'confirm', lists: 'acoustoEventPage' },
  editPermission: 'linkage_manage_edit',
  searches: [searchByPoint('checkPointQrNo'), searchBySensor('sensorId')],
  clearsSearchText: true,
  events: {
    screen: '/acousto-event',
    types: [
      { name: '报警', key: 'failDevice', color: eventColors.alarm },
      { name: '离线', key: 'offLine', color: eventColors.offline },
    ],
    total: 'totalCount',
    startAngle: 45,
    filters: [
      {
        name: '事件类型',
        chips: [{ text: '全部' }, { text: '报警', filter: { eventType: 2 } }, { text: '离线', filter: { eventType: 3 } }],
      },
      {
        name: '事件状态',
        chips: [
          { text: '全部' },
          { text: '已恢复', filter: { recoverStatus: 1 } },
          { text: '未恢复', filter: { recoverStatus: 2 } },
        ],
      },
      { ...handlingFilter, chips: [{ text: '全部' }, ...handlingFilter.chips], appliesImmediately: true },
    ],
    appliesLater: true,
    loadingText: '数据加载中...',
    opened: { byMessage: 'linkageDeviceId' },
  },
};
