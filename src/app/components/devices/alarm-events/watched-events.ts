import { EMPTY, Observable } from 'rxjs';
import { RoundData } from '@app/components/ui/progress/progress-round.component';
import { EventType, WatchedKind } from '@app/kinds/device-kind';
import { AlarmEvent, EventPeriod } from '@app/services/alarm-event';
import { Missing, Page } from '@app/services/request/readers';
import { numberOf, sumOf } from '@app/services/utilities';
import { AlarmEvents, EventCounts, EventLine, isHandled } from './alarm-events';

/** Number of events on one day, by type. */
export interface EventDay {
  day: string;
  counts: EventCounts;
  total?: number;
}

/** Current status of the devices of one kind, and their event counts in a period. */
export interface DeviceSummary {
  total?: number;
  online?: number;
  /** Rows of the device table, with the fields in `KindLive.columns`. Undefined while loading. */
  devices?: Record<string, string | undefined>[];
  rings: (RoundData & { name: string })[];
}

export const onlineText = (status: number | undefined) => (status === 1 ? '在线' : '离线');

/** Returns a ring for each count that shows its share of the total. */
export function ringsOf(counts: { name: string; key: string; color: string; count?: number | null }[]): DeviceSummary['rings'] {
  const whole = sumOf(counts.map(({ count }) => count)) ?? 0;
  return counts.map(({ name, key, color, count }) => ({
    name,
    chartName: key,
    textColor: color,
    totalCount: numberOf(count),
    scircleColor: [color, '#ddd'],
    value: [{ value: count }, { value: whole - (numberOf(count) ?? 0) }],
  }));
}

/** Events of a kind that has a live screen and daily statistics. */
export abstract class WatchedEvents<E extends AlarmEvent = AlarmEvent> extends AlarmEvents<E> {
  abstract override readonly kind: WatchedKind;

  /** Loads the device status and the event counts. Emits each part as soon as it is loaded. */
  abstract watch(period: EventPeriod): Observable<Partial<DeviceSummary> | Missing>;

  /** Loads the daily counts. Emits nothing if `daysWith` returns them. */
  abstract countDays(period: EventPeriod): Observable<EventDay[]>;

  /** Returns the daily counts that were loaded with a page of the list, if any. */
  daysWith(_page: Page<E>): EventDay[] | undefined {
    return undefined;
  }

  count(): Observable<never> {
    return EMPTY;
  }

  protected typeOf({ eventType }: AlarmEvent): EventType | undefined {
    return this.kind.events.types.find(({ code }) => code === eventType);
  }

  /** Returns a line with the event type and whether the event was handled. */
  protected typeLine(event: AlarmEvent, suffix = ''): EventLine {
    const name = this.typeOf(event)?.name;
    const text = name ? name + suffix : (event.eventTypeDesc ?? '');
    return { dot: this.colorOf(event), text, ...this.handledAtEnd(event) };
  }

  protected recoveryAtEnd({ recoverStatus }: AlarmEvent): Pick<EventLine, 'end' | 'isSettled' | 'isUrgent'> {
    if (recoverStatus === 1) return { end: '已恢复', isSettled: true };
    return recoverStatus === this.kind.events.live.activeStatus ? { end: '未恢复', isUrgent: true } : {};
  }

  protected isOpen(event: E): boolean {
    return !isHandled(this.kind.handling, event);
  }
}
