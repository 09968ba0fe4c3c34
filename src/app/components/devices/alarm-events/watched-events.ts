import { EMPTY, Observable } from 'rxjs';
import { RoundData } from '@app/components/ui/progress/progress-round.component';
import { EventType, WatchedKind } from '@app/kinds/device-kind';
import { AlarmEvent, EventPeriod } from '@app/services/alarm-event';
import { Missing, Page } from '@app/services/request/readers';
import { numberOf, sumOf } from '@app/services/utilities';
import { AlarmEvents, EventCounts, EventLine, isHandled } from './alarm-events';

/** The events of one day by their types. */
export interface EventDay {
  day: string;
  counts: EventCounts;
  total?: number;
}

/** The devices of a kind now, and how much they told in a period. */
export interface DeviceSummary {
  total?: number;
  online?: number;
  /** Rows of a table, with the columns that the kind's record names; absent while they are loaded for the first time. */
  devices?: Record<string, string | undefined>[];
  rings: (RoundData & { name: string })[];
}

export const onlineText = (status: number | undefined) => (status === 1 ? '在线' : '离线');

/** Counts as rings, each of which shows its part in all of them. */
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

/** The events of a kind that is watched live, and whose history is counted day by day. */
export abstract class WatchedEvents<E extends AlarmEvent = AlarmEvent> extends AlarmEvents<E> {
  abstract override readonly kind: WatchedKind;

  /** Tells its parts as they come. */
  abstract watch(period: EventPeriod): Observable<Partial<DeviceSummary> | Missing>;

  /** Tells nothing where the days come with the list. */
  abstract countDays(period: EventPeriod): Observable<EventDay[]>;

  /** The days that came with a page of the list, if any. */
  daysWith(_page: Page<E>): EventDay[] | undefined {
    return undefined;
  }

  count(): Observable<never> {
    return EMPTY;
  }

  protected typeOf({ eventType }: AlarmEvent): EventType | undefined {
    return this.kind.events.types.find(({ code }) => code === eventType);
  }

  /** What happened, in the colour of its type, and whether somebody saw to it. */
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
