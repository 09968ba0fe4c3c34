/*
 * Adapts the electrical fire service to the common event screens. Requests rename the start of the
 * period from `createTime` to `startTime`, and replies are turned into daily counts or into lines
 * of text for a row. The daily counts also stand in for the counts by type, so `count` requests
 * nothing.
 */
import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, map, of } from 'rxjs';
import { electricalFire } from '@app/kinds/electrical-fire';
import { EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import { ElectricalAlarmEvent, ElectricalEventSummary, ElectricalFireService } from '@app/services/electrical-fire.service';
import { PageReply, Paging } from '@app/services/request/readers';
import { numberOf } from '@app/services/utilities';
import { AlarmEvents, EventLine } from './alarm-events';
import type { EventDay } from './watched-events';

/** Formats a value, which the backend sends in tenths. */
const valueText = (label: string, tenths: number | undefined, unit: string) =>
  tenths === undefined ? undefined : `${label}:${tenths / 10}${unit}`;

@Injectable({ providedIn: 'root' })
export class ElectricalEvents extends AlarmEvents<ElectricalAlarmEvent> {
  readonly kind = electricalFire;
  private readonly service = inject(ElectricalFireService);

  /**
   * `createTime` is taken out of the query and sent as `startTime`; the other filters and the
   * paging pass through unchanged.
   */
  find({ createTime: startTime, ...query }: EventQuery & Paging): Observable<PageReply<ElectricalAlarmEvent>> {
    return this.service.electricaEvent({ ...query, startTime });
  }

  /**
   * Splits a reply row into its day and its counts. A row with `createTime` '05-01' and two other
   * fields becomes the day '05-01' with two counts under the same field names. `dayBarsOf` later
   * looks these names up by the `key` of the event types, so they must not be renamed here.
   */
  countDays({ createTime: startTime, endTime }: EventPeriod): Observable<EventDay[]> {
    const days = this.service.alarmEventChart({ startTime, endTime });
    const countsOf = (row: object) => Object.fromEntries(Object.entries(row).map(([key, count]) => [key, numberOf(count)]));
    const dayOf = ({ createTime: day, ...counts }: ElectricalEventSummary) => ({ day, counts: countsOf(counts) });
    return days.pipe(map((rows) => rows.map(dayOf)));
  }

  /** `countDays` already returns these counts. */
  count(): Observable<never> {
    return EMPTY;
  }

  /**
   * Emits one empty list, so subscribers do get an answer, unlike with `count`, which completes
   * without a value.
   */
  countCauses(): Observable<ExceptionTypeCount[][]> {
    return of([]);
  }

  /**
   * The time has to come first, because `EventRowComponent` formats the first line as a time and
   * the others as text with ids.
   */
  describe(event: ElectricalAlarmEvent): EventLine[] {
    const { createTime = '', recoverStatus, deviceName = '', deviceQrNo, description = '', handleStatus } = event;
    const { pointQrNo = '', sensorNo = '', buildingName, floorName, deviceLocation } = event;
    const isOver = recoverStatus === 1;
    const handling = this.handledAtEnd(event);
    return [
      { text: createTime, end: isOver ? '已恢复' : '未恢复', isSettled: isOver },
      { text: deviceName, note: deviceQrNo },
      { dot: this.colorOf(event), ...this.typeOf(event) },
      { text: `事件描述：${description}` },
      { icon: 'qrno', text: `巡查点ID: ${pointQrNo}`, ...(handleStatus && { ...handling, isUrgent: !handling.isSettled }) },
      { icon: 'sensor', text: `传感器ID:${sensorNo}` },
      { icon: 'position', text: [buildingName, floorName, deviceLocation].filter(Boolean).join(' ') },
    ];
  }

  /**
   * Type 1 is noted with its current and type 2 with its temperature: a `tempAlarmValue` of 655
   * becomes '温度值:65.5°C'. Other types have no note, and an unknown code leaves the text empty.
   */
  private typeOf({ eventType, leakageAlarmValue, tempAlarmValue }: ElectricalAlarmEvent): Pick<EventLine, 'text' | 'note'> {
    const text = this.kind.events.types.find(({ code }) => code === eventType)?.name ?? '';
    if (eventType === 1) return { text, note: valueText('电流值', leakageAlarmValue, 'mA') };
    return eventType === 2 ? { text, note: valueText('温度值', tempAlarmValue, '°C') } : { text };
  }
}
