import { Observable } from 'rxjs';
import { DeviceKind, KindHandling, eventColors } from '@app/kinds/device-kind';
import { AlarmEvent, EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import { PageReply, Paging } from '@app/services/request/readers';

export interface EventLine {
  text: string;
  /** Small text after `text`. */
  note?: string;
  icon?: 'qrno' | 'sensor' | 'position';
  /** Colour of a dot before the text. */
  dot?: string;
  /** Text at the end of the line. */
  end?: string;
  /** Whether the problem is solved, shown in green. */
  isSettled?: boolean;
  /** Whether the event needs attention, shown in red. */
  isUrgent?: boolean;
  /** Colour of a dot before `end`. */
  color?: string;
}

export type EventCounts = Record<string, number | undefined>;

export function isHandled({ handled }: KindHandling, event: AlarmEvent): boolean {
  if (handled === 'eventHandleTime') return Boolean(event.eventHandleTime);
  return event[handled] === (handled === 'handleStatus' ? 1 : 2);
}

/** Some requests expect the floor as an array. */
export function floorInList({ buildingFloorId, ...query }: EventQuery & Paging): EventQuery & Paging {
  return buildingFloorId === undefined ? query : { ...query, buildingFloorIds: [buildingFloorId] };
}

/**
 * Loads and describes the events of one kind of device. The screens for events are the same for all kinds; their module provides
 * the subclass for the kind.
 */
export abstract class AlarmEvents<E extends AlarmEvent = AlarmEvent> {
  abstract readonly kind: DeviceKind;

  abstract find(query: EventQuery & Paging): Observable<PageReply<E>>;
  /** Loads the number of events in a period, by type. */
  abstract count(period: EventPeriod): Observable<EventCounts | undefined>;
  /** Loads the number of handled events in a period, by type and cause. */
  abstract countCauses(period: EventPeriod): Observable<ExceptionTypeCount[][]>;
  abstract describe(event: E): EventLine[];

  /** Returns a line with the time of the event, and whether it is over. */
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

  /** Returns the colour of the event type, which is found by its code or name. Red if the type is unknown. */
  protected colorOf({ eventType, eventTypeDesc }: E | AlarmEvent): string {
    const { types } = this.kind.events;
    const type = types.find(({ code }) => code === eventType) ?? types.find(({ name }) => name === eventTypeDesc);
    return type?.listColor ?? type?.color ?? eventColors.alarm;
  }
}
