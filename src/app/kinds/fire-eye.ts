/*
 * Describes the camera-based kind that detects flames and smoke, with its card, search fields and
 * event list. The table of event types yields the figures on the card, the chart and the type
 * chips. Its filters send lists under field names of their own, which is why they are written out
 * here instead of using the shared filters.
 */
import { DeviceKind, searchByPoint } from './device-kind';

/**
 * Each code goes into a list with one element, so the chip 火焰 sends `eventTypeArray: [8]`.
 */
const types = [
  { name: '火焰', key: 'flameCount', color: '#ff0102', code: 8 },
  { name: '烟雾', key: 'smokeCount', color: '#ff7100', code: 2 },
  { name: '遮挡', key: 'occlusionCount', color: '#51bafc', code: 16 },
  { name: '故障', key: 'faultEventCount', color: '#ffba01', code: 32 },
];
/**
 * Has no `filter`, so it lifts the restriction of the filter it stands in; all three filters start
 * with it.
 */
const all = { text: '全部' };

/**
 * Unrecovered is 0 here but unhandled is 2, so the two status fields don't share a numbering.
 */
export const fireEye: DeviceKind = {
  app: {
    id: 31,
    text: 'Nerolux',
    href: '/eye-list',
    name: 'fire-eye',
    permission: 'fireEye_manage_view',
    svg: 'assets/svg/homebar/eye-of-fire.svg',
  },
  card: { name: 'Nerolux', counts: types.map(({ name, key }) => ({ text: name, key })) },
  messages: { type: -2, name: '火眼通知', icon: 'news-eye-fire.png', rank: 9, filter: undefined, opensNothing: true },
  linkedAs: undefined,
  deviceTypes: [6],
  handling: {
    code: 6,
    page: 'fireeye-handling',
    ownId: 'fireEyeDeviceId',
    handled: 'eventHandleTime',
    lists: 'fireeyeEventPage',
  },
  editPermission: 'fireEye_manage_edit',
  searches: [
    { name: '摄像机名称', eve: 'name', field: 'videoName' },
    searchByPoint('checkPointQrNo'),
    { name: '通道号', eve: 'channelno', field: 'channelNo' },
  ],
  clearsSearchText: true,
  events: {
    screen: '/fireeye-event',
    types,
    total: 'totalCount',
    startAngle: 180,
    filters: [
      { name: '事件类型', chips: [all, ...types.map(({ name, code }) => ({ text: name, filter: { eventTypeArray: [code] } }))] },
      {
        name: '事件状态',
        chips: [
          all,
          { text: '已恢复', filter: { recoverStatusArray: [1] } },
          { text: '未恢复', filter: { recoverStatusArray: [0] } },
        ],
      },
      {
        name: '处理状态',
        chips: [all, { text: '已处理', filter: { handleStatuss: [1] } }, { text: '未处理', filter: { handleStatuss: [2] } }],
      },
    ],
    appliesLater: true,
    opened: { byMessage: 'id' },
  },
};
