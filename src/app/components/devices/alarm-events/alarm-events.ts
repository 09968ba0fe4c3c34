import { Observable } from 'rxjs';
import { DeviceKind, KindHandling, eventColors } from '@app/kinds/device-kind';
import { AlarmEvent, EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import { PageReply, Paging } from '@app/services/request/readers';

/** One line of an event in a list. */
export interface EventLine {
  text: string;
  /** Beside the text, smaller. */
  note?: string;
  icon?: 'qrno' | 'sensor' | 'position';
  /** Of a dot before the text. */
  dot?: string;
  /** At the line's end. */
  end?: string;
  /** The event went back to normal, or was handled. */
  isSettled?: boolean;
  /** Somebody should see to it. */
  isUrgent?: boolean;
  /** Of a dot before what stands at the end. */
  color?: string;
}

export type EventCounts = Record<string, number | undefined>;

export function isHandled({ handled }: KindHandling, event: AlarmEvent): boolean {
  if (handled === 'eventHandleTime') return Boolean(event.eventHandleTime);
  return event[handled] === (handled === 'handleStatus' ? 1 : 2);
}

/** Some lists want the chosen floor as a list. */
export function floorInList({ buildingFloorId, ...query }: EventQuery & Paging): EventQuery & Paging {
  return buildingFloorId === undefined ? query : { ...query, buildingFloorIds: [buildingFloorId] };
}

/**
 * The events of one kind, for the screen that lists them: the kind's record, what its service is asked for, and how an event
 * is told. Each screen provides that of its kind.
 */
export abstract class AlarmEvents<E extends AlarmEvent = AlarmEvent> {
  abstract readonly kind: DeviceKind;

  abstract find(query: EventQuery & Paging): Observable<PageReply<E>>;
  /** The events of a period by what they told. */
  abstract count(period: EventPeriod): Observable<EventCounts | undefined>;
  /** The handled events of a period by what they turned out to be. */
  abstract countCauses(period: EventPeriod): Observable<ExceptionTypeCount[][]>;
  abstract tell(event: E): EventLine[];

  /** When the event was, and whether it is over. */
  protected timeLine({ createTime = '', recoverTime, recoverStatus, recoverStatusDesc }: AlarmEvent): EventLine {
    const isSettled = recoverStatus === 1;
    const text = isSettled && recoverTime ? `${createTime} - ${recoverTime}` : createTime;
    return { text, end: recoverStatusDesc, isSettled };
  }

  protected handledAtEnd(event: AlarmEvent): Pick<EventLine, 'end' | 'isSettled'> {
    const isSettled = isHandled(this.kind.handling, event);
    return { end: isSettled ? '已处理' : '未处理', isSettled };
  }

  protected typeAtEnd(event: AlarmEvent): Pick<EventLine, 'end' | 'color'> {
    return { end: event.eventTypeDesc, color: this.colorOf(event) };
  }

  /** What is not told by a number of its own is told by its name, and else is an alarm. */
  protected colorOf({ eventType, eventTypeDesc }: E | AlarmEvent): string {
    const { types } = this.kind.events;
    const type = types.find(({ code }) => code === eventType) ?? types.find(({ name }) => name === eventTypeDesc);
    return type?.listColor ?? type?.color ?? eventColors.alarm;
  }
}
