/** The fields that events of all device kinds have. */
export interface AlarmEvent {
  id: number;
  /** Id of the device in the registry. */
  deviceId: number;
  /** Determines the possible causes of the event. Only events with the same value can be handled together. */
  faultEventType: number;
  eventType?: number;
  eventTypeDesc?: string;
  createTime?: string;
  recoverTime?: string;
  /** 1 if the event is over. */
  recoverStatus?: number;
  recoverStatusDesc?: string;
  /** The following fields mark a handled event. Each kind of device uses one of them. */
  eventHandleTime?: string;
  confirm?: number;
  confirms?: number;
  handleStatus?: number;
}

/** The cause of an event, and the measures that were taken. */
export interface HandlingRecord {
  createTime: string;
  createUserName?: string;
  deviceFaultTypeId: number;
  faultType?: string;
  repairProposal?: string;
  description?: string;
  /** URLs of photos, separated by ";". */
  imgUrls?: string;
}

/** Filters for a list of events. The field names differ between the kinds of devices. */
export type EventQuery = Record<string, unknown>;

/** Selects the handling records of one event. Each kind of device needs a different id. */
export interface HandlingQuery {
  eventId: number;
  deviceId?: number;
  deviceType?: number;
  deviceTypes?: number[];
  [ownId: string]: unknown;
}

/**
 * Handles one or several events. For each kind of device, the request has another list with the ids of the sensors. All lists have
 * the same order.
 */
export interface ExceptionHandlingSubmission {
  eventIds: number[];
  deviceIds: number[];
  deviceFaultTypeId: number;
  /** Undefined if the user typed nothing. */
  description: string | undefined;
  /** URLs of photos, separated by ";". */
  imgUrls: string;
}

/** Number of events of one type that had the same cause. */
export interface ExceptionTypeCount {
  eventTypeDesc: string;
  faultType: string;
  faultCount: number | null;
  /** Hexadecimal, without "#". */
  faultColor: string;
}

/** First and last day, "YYYY-MM-DD". */
export interface EventPeriod {
  createTime: string;
  endTime: string;
}
