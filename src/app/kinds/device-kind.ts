/** One figure of a kind on the home page. */
export interface KindCount {
  text: string;
  /** The field of the home data that holds it. */
  key: string;
  color?: string;
}

/** The messages that tell of a kind's events. */
export interface KindMessages {
  type: number;
  name: string;
  /** Without one they have that of all messages. */
  icon: string | undefined;
  /** Their place among all kinds of messages; those without one come first. */
  rank: number | undefined;
  /** Their chip in the filter of the message centre, and its place among the others; without it they can't be filtered by. */
  filter: { text: string; place: number } | undefined;
  /** A tap on one opens nothing. */
  leadsNowhere?: boolean;
}

/** How the events of a kind are handled. */
export interface KindHandling {
  /** What the handling screens and the backend's lists of exception types call the kind. */
  code: number;
  /** The address of the screen that handles one event. */
  page: string;
  /** The field of an event with the ID of the device that the kind's own records know. Requests list such IDs under its plural. */
  ownId: string;
  /** The field that tells whether an event has been handled: by a time, or by a number. */
  handled: 'eventHandleTime' | 'confirm' | 'confirms' | 'handleStatus';
  /** Its events are handled one by one, on a screen of their own. */
  isApart?: boolean;
  /** The lists that show its events, by their name in the refresh registry. */
  lists: string;
}

/** One of the things that a search text can be looked for in. */
export interface SearchKind {
  name: string;
  /** What choosing it in the menu tells. */
  eve: string;
  /** The field of the request that takes the text. */
  field: string;
}

/** A state that a list can be narrowed down to; without a filter it is any. */
export interface StateChip {
  text: string;
  filter?: Record<string, number | string | number[]>;
}

/** A number above a list of devices. A tap on it does what the chip of that name does, unless it has a filter of its own. */
export interface DeviceCounter extends StateChip {
  /** The field of the backend's counts that holds it. */
  key: string;
  chip?: string;
  color?: string;
}

/** How the devices of a kind are shown and looked after. */
export interface KindDevices {
  titles: {
    /** These three stand at the top of the screens of the same names. */
    list: string;
    information: string;
    binding: string;
    /** Is said when a device has been bound. */
    bound?: string;
    /** Leads from the information to the form of a device. */
    change?: string;
    /** What that form calls the device's place. */
    place?: string;
  };
  /** Their addresses. Those of one device end in its ID. */
  screens: Record<'list' | 'information' | 'detail' | 'editing' | 'binding' | 'unbinding', string> &
    Partial<Record<'records' | 'limits', string>>;
  /** Names in the refresh registry of the screens that a change of a device touches. */
  shownBy: { list: string; detail: string };
  counters: DeviceCounter[];
  chips: StateChip[];
  /** States that the records of one device can be narrowed down to. */
  recordChips?: StateChip[];
  /** What the events of one device are counted by, for a ring on its screen. */
  ring?: { name: string; key: string; color: string }[];
  /** Where that ring begins, in degrees; without it on the left. */
  ringAngle?: number;
  /** Its records are found by the ID of the binding, not by that of the device in the registry. */
  recordsOfBinding?: boolean;
  /** Its check points stand on a map: their place is entered with the sensor. */
  isOnMap?: boolean;
  /** What the curves of its values call their first period. Only the water service has such values: without it there are none. */
  firstPeriod?: string;
  /** The records can be narrowed down to those that were handled, or not. */
  tellsHandling?: boolean;
  /** Everybody may bind and edit its devices; only unbinding them asks for the permission. */
  isOpenToAll?: boolean;
  /** May change the limits of a device, but not bind or unbind any. */
  limitsPermission?: string;
}

/** Something that the devices of a kind report. */
export interface EventType {
  name: string;
  /** The field of the backend's counts that holds it. */
  key: string;
  /** Its colour in charts. */
  color: string;
  /** Its colour in lists of events and in counters, where that differs from the charts. */
  listColor?: string;
  /** Its number in an event. */
  code?: number;
  /** Its name in charts, where that is another. */
  chartName?: string;
}

/** What a list of events can be narrowed down to. One of the chips holds at a time. */
export interface EventFilter {
  name: string;
  chips: readonly StateChip[];
  /** Any number of chips holds together: these at first, and those after a reset. */
  several?: { first: readonly string[]; reset: readonly string[] };
  /** What a request tells once the user has taken his choice back; without it nothing. */
  unset?: Record<string, ''>;
  /** Offered only while that chip of another filter is chosen. */
  onlyWith?: string;
  /** Takes effect with a tap where others wait for "确定", and outlives a reset. */
  isApart?: boolean;
}

/** How the events of a kind are watched as they happen. */
export interface KindLive {
  title: string;
  /** Above the list. */
  heading: string;
  /** Which of the filters are offered, by their names. */
  filters: readonly string[];
  /** What the backend's `recoverStatus` is as long as an event lasts. */
  lasting: number;
  /** What a table of the devices tells; its last column is their state. */
  columns: readonly { text: string; name: string }[];
}

/** How the events of a kind are listed. */
export interface KindEvents {
  /** The address of their screen. */
  screen: string;
  /** In their order in charts. */
  types: readonly EventType[];
  /** The field of the backend's counts that holds all of them; without it they are added up. */
  total?: string;
  /** Where the ring begins, in degrees. */
  startAngle?: number;
  /** The list can be narrowed down by place and device. */
  hasPlaces?: boolean;
  /** What else it can be narrowed down to; whether an event has been handled is added where none of these asks it. */
  filters: readonly EventFilter[];
  /** Chosen filters take effect with "确定" only. */
  appliesLater?: boolean;
  live?: KindLive;
  /** The fields of the request that take the ID with which a message opens the list, and that with which a screen does: `recordId`, unless told. */
  opened: { byMessage: string; byScreen?: string };
}

/**
 * What the app knows of one kind of monitored device, wherever the kind plays a part: the catalogue, the home page, the
 * messages, and the screens of its family. What is special about a kind stands in its record, not in copies of screens. What
 * would be missed without a word stands in every record, as `undefined` where a kind has none.
 */
export interface DeviceKind {
  /** Its feature in the app catalogue. */
  app: {
    id: number;
    text: string;
    href: string;
    /** The screen area that counts as this feature in page views. */
    name: string | undefined;
    permission: string | undefined;
    svg: string;
    img?: string;
  };
  /** Its figures on the home page. */
  card: { name: string; counts: KindCount[] } | undefined;
  messages: KindMessages | undefined;
  /** Its name among the kinds that can make an acousto-optic alarm sound. */
  linkedAs: string | undefined;
  /** Its codes in the registry of devices, the first of them the usual one. */
  deviceTypes: readonly number[];
  /** Requests for its devices name their only type by itself, not in a list. */
  isAskedAlone?: boolean;
  handling: KindHandling;
  /** May bind, edit and unbind its devices. */
  editPermission?: string;
  /** What its devices and events are searched by, the first of them at first. */
  searches: readonly SearchKind[];
  /** Another choice among them takes the search text away. */
  emptiesSearch?: boolean;
  devices?: KindDevices;
  events: KindEvents;
}

/** A kind whose devices are bound, listed and watched on the screens of one family. */
export interface MonitoredKind extends DeviceKind {
  editPermission: string;
  devices: KindDevices;
}

/** A kind whose events are watched as they happen. */
export interface WatchedKind extends DeviceKind {
  events: KindEvents & { live: KindLive };
}

const colors = {
  alarm: '#e60001',
  offline: 'rgb(131,131,131)',
  fault: '#FFA347',
  supervisory: 'rgb(85, 187, 251)',
};

export const alarmCount = (key: string, text = '报警'): KindCount => ({ text, key, color: colors.alarm });
export const offlineCount = (key = 'offLine'): KindCount => ({ text: '离线', key, color: colors.offline });
export const faultCount = (key: string, text = '异常'): KindCount => ({ text, key, color: colors.fault });
export const supervisoryCount = (key: string): KindCount => ({ text: '监视', key, color: colors.supervisory });

/** The colour of a counter above a list: that of the events with the same name, unless the counter has its own. */
export function counterColor({ events }: DeviceKind, counter: Pick<DeviceCounter, 'key' | 'color'>): string | undefined {
  const type = events.types.find(({ key }) => key === counter.key);
  return counter.color ?? type?.listColor ?? type?.color;
}

export const eventColors = { alarm: '#fb4142', battery: '#fd9541', low: '#51bafc', offline: '#e0e0e0' };

/** Whether an event has been handled, under a name that all lists share. */
export const handlingFilter: EventFilter = {
  name: '处理状态',
  chips: [
    { text: '已处理', filter: { handleStatus: 1 } },
    { text: '未处理', filter: { handleStatus: 2 } },
  ],
};

/** The same where one of the chips always holds. */
export const handlingChips: readonly StateChip[] = [{ text: '全部' }, ...handlingFilter.chips];

/** Types of events, several at a time. */
export const typeFilter = (types: readonly (EventType & { code: number })[], several: EventFilter['several']): EventFilter => ({
  name: '事件类型',
  chips: types.map(({ name, code }) => ({ text: name, filter: { eventTypeArr: [code] } })),
  several,
});

export const searchByName = (field = 'deviceSysName'): SearchKind => ({ name: '设备名称', eve: 'name', field });
export const searchByPoint = (field = 'pointQrNo'): SearchKind => ({ name: '巡查点ID', eve: 'check', field });
export const searchBySensor = (field = 'sensorNo'): SearchKind => ({ name: '传感器ID', eve: 'sensor', field });
