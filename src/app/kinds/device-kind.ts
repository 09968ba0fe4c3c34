import type { ScreenName } from '@app/services/refresh.service';

/** A figure of this kind of device on the home page. */
export interface KindCount {
  text: string;
  /** Field of the home page's response. */
  key: string;
  color?: string;
}

/** The message category for events of this kind of device. */
interface KindMessages {
  type: number;
  name: string;
  /** Without an icon, the list shows the default one. */
  icon: string | undefined;
  /** Sort position in the message centre; categories without a rank come first. */
  rank: number | undefined;
  /** Chip in the filter of the message centre, and its position there. Without it, the category has no chip. */
  filter: { text: string; place: number } | undefined;
  /** Tapping a message of this category opens nothing. */
  opensNothing?: boolean;
}

/** How events of this kind of device are handled. */
export interface KindHandling {
  /** Code of this kind in the URLs of the handling screens and in requests for exception types. */
  code: number;
  /** URL path of the screen that handles an event. */
  page: string;
  /** Event field that holds the sensor's ID. Requests for several events send a list under its plural. */
  ownId: string;
  /** Event field that shows whether the event has been handled. It contains a time or a code. */
  handled: 'eventHandleTime' | 'confirm' | 'confirms' | 'handleStatus';
  /** Events are handled one by one, on a screen that only this kind has. */
  hasOwnScreen?: boolean;
  /** Name of the event list. */
  lists: ScreenName;
}

/** A field that the search box can search in. */
export interface SearchKind {
  name: string;
  /** Event that the popover menu emits for this entry. */
  eve: string;
  /** Request field for the search text. */
  field: string;
}

/** A choice in a filter. Without `filter`, it shows everything. */
export interface StateChip {
  text: string;
  filter?: Record<string, number | string | number[]>;
}

/** A number above the device list. Tapping it applies `filter`, or else the chip named `chip`. */
export interface DeviceCounter extends StateChip {
  /** Field of the summary response. */
  key: string;
  chip?: string;
  color?: string;
}

/** Screens and options for managing the devices of this kind. */
interface KindDevices {
  titles: {
    /** `list`, `information` and `binding` are the titles of the screens of the same names. */
    list: string;
    information: string;
    binding: string;
    /** Toast after a device was bound. */
    bound?: string;
    /** Label of the button that opens the edit form. */
    change?: string;
    /** Label of the location field in the edit form. */
    place?: string;
  };
  /** URLs; those for a single device are followed by its ID. */
  screens: Record<'list' | 'information' | 'detail' | 'editing' | 'binding' | 'unbinding', `/${string}`> &
    Partial<Record<'records' | 'limits', `/${string}`>>;
  /** The screens that reload after a device was changed. */
  shownBy: { list: ScreenName; detail: ScreenName };
  counters: DeviceCounter[];
  chips: StateChip[];
  /** Filter for the records of one device. */
  recordChips?: StateChip[];
  /** Event counts in the ring chart on the device's screen. */
  ring?: { name: string; key: string; color: string }[];
  /** Start angle of the ring chart in degrees; 180 (the left) by default. */
  ringAngle?: number;
  /** Requests for records send the ID of the binding instead of the device's ID. */
  recordsOfBinding?: boolean;
  /** The forms for these devices have fields for the coordinates, which the map needs. */
  isOnMap?: boolean;
  /** Label of the first period above the value curves. Devices without curves have none. */
  firstPeriod?: string;
  /** Whether the records can be filtered by "handled" and "not handled". */
  hasHandlingFilter?: boolean;
  /** Only unbinding needs `editPermission`; binding and editing are open to all users. */
  isOpenToAll?: boolean;
  /** Permission that allows only changing a device's limits. */
  limitsPermission?: string;
}

/** A type of event, such as an alarm or a low battery. */
export interface EventType {
  name: string;
  /** Field of the summary response that counts these events. */
  key: string;
  /** Colour in charts. */
  color: string;
  /** Colour in event lists and counters, if it differs from `color`. */
  listColor?: string;
  /** Event type in the backend's event rows. */
  code?: number;
  /** Name in charts, if it differs from `name`. */
  chartName?: string;
}

/** A filter of the event list, of which one chip can be selected unless `several` is set. */
export interface EventFilter {
  name: string;
  chips: readonly StateChip[];
  /** Allows selecting several chips: `first` initially, `reset` after a reset. */
  several?: { first: readonly string[]; reset: readonly string[] };
  /** Request fields to send when nothing is selected after a reset. */
  unset?: Record<string, ''>;
  /** This filter is shown only while the chip with this text is selected in another filter. */
  onlyWith?: string;
  /** A tap applies this filter immediately, even if others wait for "确定", and a reset leaves it unchanged. */
  appliesImmediately?: boolean;
}

/** The live screen for events of this kind. */
interface KindLive {
  title: string;
  /** Heading above the list of events. */
  heading: string;
  /** Names of the filters in `KindEvents.filters` that the live screen offers. */
  filters: readonly string[];
  /** Value of the backend's `recoverStatus` for events that are still active. */
  activeStatus: number;
  /** Columns of the device table; the last one shows the device's state. */
  columns: readonly { text: string; name: string }[];
}

/** The event list of this kind of device. */
interface KindEvents {
  /** URL of the event list. */
  screen: string;
  /** In the order of the chart. */
  types: readonly EventType[];
  /** Field of the summary response that holds the total; by default, the counts are added up. */
  total?: string;
  /** Start angle of the ring chart in degrees. */
  startAngle?: number;
  /** Whether events can be filtered by building, floor, check point and device. */
  hasPlaces?: boolean;
  /** Further filters; one for "handled" and "not handled" is added if none of these is about handling. */
  filters: readonly EventFilter[];
  /** Filters are applied when the user taps "确定", not at each tap on a chip. */
  appliesLater?: boolean;
  /** Text below the events while more are being loaded. */
  loadingText?: string;
  live?: KindLive;
  /**
   * Request fields for the ID with which a message or another screen opens the list. `byScreen` is `recordId` by
   * default.
   */
  opened: { byMessage: string; byScreen?: string };
}

/**
 * Everything that differs between the kinds of monitored devices: home page, messages, menus and screens read it from
 * here. Fields that a new kind could easily miss are required, and `undefined` where they don't apply.
 */
export interface DeviceKind {
  /** Entry in the app catalogue. */
  app: {
    id: number;
    text: string;
    href: string;
    /** Area name in the page view statistics. */
    name: string | undefined;
    permission: string | undefined;
    svg: string;
    img?: string;
  };
  /** The card on the home page. */
  card: { name: string; counts: KindCount[] } | undefined;
  messages: KindMessages | undefined;
  /** Name in the list of devices that can trigger an acousto-optic alarm. */
  linkedAs: string | undefined;
  /** Codes in the device registry; new devices get the first one. */
  deviceTypes: readonly number[];
  /** Requests for devices send `deviceType` instead of the list `deviceTypes`. */
  sendsSingleType?: boolean;
  handling: KindHandling;
  /** Permission to bind, edit and unbind devices. */
  editPermission?: string;
  /** The first one is preselected. */
  searches: readonly SearchKind[];
  /** Changing the search field clears the search text. */
  clearsSearchText?: boolean;
  devices?: KindDevices;
  events: KindEvents;
}

/** A kind with screens for listing, binding and editing its devices. */
export interface MonitoredKind extends DeviceKind {
  editPermission: string;
  devices: KindDevices;
}

/** A kind with a live screen for its events. */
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

/** Returns the colour of a counter above a list. By default, it is the colour of the events that it counts. */
export function counterColor({ events }: DeviceKind, counter: Pick<DeviceCounter, 'key' | 'color'>): string | undefined {
  const type = events.types.find(({ key }) => key === counter.key);
  return counter.color ?? type?.listColor ?? type?.color;
}

export const eventColors = { alarm: '#fb4142', battery: '#fd9541', low: '#51bafc', offline: '#e0e0e0' };

/** Filter for handled and unhandled events. */
export const handlingFilter: EventFilter = {
  name: '处理状态',
  chips: [
    { text: '已处理', filter: { handleStatus: 1 } },
    { text: '未处理', filter: { handleStatus: 2 } },
  ],
};

/** The chips of `handlingFilter`, with one for "all". */
export const handlingChips: readonly StateChip[] = [{ text: '全部' }, ...handlingFilter.chips];

/** A filter for event types that allows selecting several. */
export const typeFilter = (types: readonly (EventType & { code: number })[], several: EventFilter['several']): EventFilter => ({
  name: '事件类型',
  chips: types.map(({ name, code }) => ({ text: name, filter: { eventTypeArr: [code] } })),
  several,
});

export const searchByName = (field = 'deviceSysName'): SearchKind => ({ name: '设备名称', eve: 'name', field });
export const searchByPoint = (field = 'pointQrNo'): SearchKind => ({ name: '巡查点ID', eve: 'check', field });
export const searchBySensor = (field = 'sensorNo'): SearchKind => ({ name: '传感器ID', eve: 'sensor', field });
