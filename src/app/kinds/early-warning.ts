/*
 * Describes the early-warning kind, whose events have both a list and a live screen. One table of
 * event types feeds the chart, the type filter and the home page card, so a change to a row shows
 * up in each of them. The live screen picks its filters by name from those of the event list, so
 * the names in both places must match.
 */
import { WatchedKind, handlingFilter, typeFilter } from './device-kind';

/**
 * Offline must stay last, because `allButOffline` cuts off the last row. Code 0 is a real event
 * type, so test `code` against undefined and not for truthiness.
 */
const types = [
  { name: '火警2', chartName: '火警 2', key: 'fireAlarm2Total', color: '#e60001', code: 4 },
  { name: '火警1', chartName: '火警 1', key: 'fireAlarm1Total', color: '#ffd801', code: 3 },
  { name: '行动', key: 'actionTotal', color: '#0161ff', code: 2 },
  { name: '警告', key: 'alarmTotal', color: '#51bafc', code: 1 },
  { name: '故障', key: 'faultTotal', color: '#fd9541', code: 0 },
  { name: '离线', key: 'offlineEventTotal', color: '#aaaaaa', code: 5 },
];
/**
 * Drops 离线 by position: six rows become five, from 火警2 to 故障. These five are the figures on the
 * card.
 */
const allButOffline = types.slice(0, -1);
/**
 * Selected both at first and after a reset, so offline events appear only once the user taps their
 * chip.
 */
const names = allButOffline.map(({ name }) => name);

/**
 * `activeStatus` has to agree with the 未恢复 chip, and both are 0 here; other kinds use 2 for the
 * same state.
 */
export const earlyWarning: WatchedKind = {
  app: {
    id: 20,
    text: '极早期预警',
    href: '/vesa-event',
    name: 'early-warn',
    permission: 'vesa_manage_view',
    svg: 'assets/svg/homebar/very-early.svg',
    img: 'assets/img/solveMethod/veryEarly_icon.png',
  },
  card: { name: '极早期预警', counts: allButOffline.map(({ name, key }) => ({ text: name, key })) },
  messages: { type: 13, name: '极早期预警', icon: 'news-a8.png', filter: { text: '极早期预警', place: 4 }, rank: 6 },
  linkedAs: '极早期预警',
  deviceTypes: [5],
  handling: { code: 5, page: 'early-handling', ownId: 'vesaDeviceId', handled: 'confirm', lists: 'earlyEventPage' },
  searches: [{ name: '要搜索的内容', eve: 'name', field: 'position' }],
  events: {
    screen: '/earl-stage',
    types,
    filters: [
      typeFilter(types, { first: names, reset: names }),
      {
        name: '事件状态',
        chips: [
          { text: '未恢复', filter: { recoverStatus: 0 } },
          { text: '已恢复', filter: { recoverStatus: 1 } },
        ],
      },
      // The chips are added at run time, one for each device of the project.
      { name: '传输装置名称', chips: [] },
      handlingFilter,
    ],
    appliesLater: true,
    loadingText: 'Loading more data...',
    opened: { byMessage: 'id' },
    live: {
      title: '极早期预警',
      heading: '告警事件',
      filters: ['事件类型', '传输装置名称', '处理状态'],
      activeStatus: 0,
      columns: [
        { text: '序号', name: 'index' },
        { text: '传输装置名称', name: 'sensorName' },
        { text: '状态', name: 'status' },
      ],
    },
  },
};
