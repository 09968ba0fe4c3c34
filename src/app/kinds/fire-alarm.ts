/*
 * Describes fire alarm panels, whose events have both a list and a live screen. The event types
 * feed the chart and, through `typeFilter`, chips of which several can be selected at a time.
 * Filters refer to each other and to the live screen by their Chinese texts, so renaming one means
 * changing its references too.
 */
import { WatchedKind, alarmCount, faultCount, handlingFilter, supervisoryCount, typeFilter } from './device-kind';

/**
 * The names double as chip texts: `first` and `onlyWith` below repeat them as literals, and the
 * compiler doesn't check that they match.
 */
const types = [
  { name: '火警', key: 'fireEvent', color: '#e60001', code: 1 },
  { name: '故障', key: 'faultEvent', color: '#fd9541', code: 7 },
  { name: '监视', key: 'monitorEvent', color: '#51bafc', code: 2 },
  { name: '离线', key: 'offLineEvent', color: '#aaaaaa', code: 21 },
];

/**
 * The list starts with 火警, 故障 and 监视 selected, but a reset selects no type. 监视类型 is shown only
 * while 监视 is selected. `unset` makes the request carry an empty `handleStatus` after a reset
 * instead of leaving the field out.
 */
export const fireAlarm: WatchedKind = {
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
  messages: { type: -1, name: '火警通知', icon: 'news-a1.png', filter: { text: '火警主机', place: 3 }, rank: 5 },
  linkedAs: '火警主机',
  deviceTypes: [4],
  handling: { code: 4, page: 'fire-handling', ownId: 'fireAlarmDeviceId', handled: 'confirms', lists: 'FireListPage' },
  searches: [{ name: '要搜索的内容', eve: 'name', field: 'alarmPosition' }],
  events: {
    screen: '/fire-engine',
    types,
    filters: [
      typeFilter(types, { first: ['火警', '故障', '监视'], reset: [] }),
      {
        name: '监视类型',
        onlyWith: '监视',
        chips: [
          { text: '正常监视', filter: { monitorType: 1 } },
          { text: '异常监视', filter: { monitorType: 2 } },
        ],
      },
      {
        name: '事件状态',
        chips: [
          { text: '未恢复', filter: { recoverStatus: 2 } },
          { text: '已恢复', filter: { recoverStatus: 1 } },
        ],
      },
      { ...handlingFilter, unset: { handleStatus: '' } },
    ],
    appliesLater: true,
    loadingText: '加载更多...',
    opened: { byMessage: 'id' },
    live: {
      title: '火警主机',
      heading: '活跃事件列表',
      filters: ['事件类型', '处理状态', '监视类型'],
      activeStatus: 2,
      columns: [
        { text: '序号', name: 'index' },
        { text: '火警主机编号', name: 'fireAlarmNo' },
        { text: '品牌型号', name: 'brand' },
        { text: '状态', name: 'status' },
      ],
    },
  },
};
