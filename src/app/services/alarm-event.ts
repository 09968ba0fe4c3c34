/** What every kind of monitored device tells of an event. */
export interface AlarmEvent {
  id: number;
  /** The device in the registry. */
  deviceId: number;
  /** Decides what the event can turn out to be; only events that share it are handled together. */
  faultEventType: number;
  eventType?: number;
  eventTypeDesc?: string;
  createTime?: string;
  recoverTime?: string;
  /** 1 once it is over. */
  recoverStatus?: number;
  recoverStatusDesc?: string;
  /** The ways in which the services tell that an event has been handled; each kind knows one. */
  eventHandleTime?: string;
  confirm?: number;
  confirms?: number;
  handleStatus?: number;
}

/** What an event turned out to be, and what was done. */
export interface HandlingRecord {
  createTime: string;
  createUserName?: string;
  deviceFaultTypeId: number;
  faultType?: string;
  repairProposal?: string;
  description?: string;
  /** Addresses joined by ";". */
  imgUrls?: string;
}

/** What events are looked for by. The services have names of their own for much of it. */
export type EventQuery = Record<string, unknown>;

/** Names the handlings of one event, newest first. Each service wants the ID that its own records know the device by. */
export interface HandlingQuery {
  eventId: number;
  deviceId?: number;
  deviceType?: number;
  deviceTypes?: number[];
  [ownId: string]: unknown;
}

/** One handling of one or several events. The lists of IDs are in the order of the events. */
export interface ExceptionHandlingSubmission {
  eventIds: number[];
  deviceIds: number[];
  deviceType?: number;
  deviceFaultTypeId: number;
  description?: string;
  imgUrls: string;
  [ownIds: string]: unknown;
}

/** How many events of one kind turned out to be the same thing. */
export interface ExceptionTypeCount {
  eventTypeDesc: string;
  faultType: string;
  faultCount: number | null;
  /** Hexadecimal, without a sign before it. */
  faultColor: string;
}

/** First and last day, "YYYY-MM-DD". */
export interface EventPeriod {
  createTime: string;
  endTime: string;
}
