/*
 * Connects the fire alarm service to the event screens, with one class for past events and a
 * subclass for active ones. Both send the same kind of request, but with different fixed fields
 * and different lines for a row. The daily counts arrive together with the list, while `watch`
 * combines two requests into the figures above it. The helpers at the end convert replies into the
 * summary and the table of hosts.
 */
import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, map, merge } from 'rxjs';
import { chartColors } from '@app/components/charts/house';
import { fireAlarm } from '@app/kinds/fire-alarm';
import { EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import {
  EarlyWarnService,
  FireAlarmEvent,
  FireAlarmHost,
  FireAlarmMonitorSums,
  FireEventReportRow,
} from '@app/services/early-warn.service';
import { Missing, Page, PageReply, Paging, isMissing } from '@app/services/request/readers';
import { EventLine } from './alarm-events';
import { DeviceSummary, EventDay, WatchedEvents, onlineText, ringsOf } from './watched-events';

/** The backend requires all of these fields, even if they are empty. */
const form = { timeStr: '', flag: true, eventTypeArr: [], monitorType: '', recoverStatus: '', fireAlarmNo: '' };

/** Events of fire alarm hosts, for the history screen. */
@Injectable({ providedIn: 'root' })
export class FireEvents extends WatchedEvents<FireAlarmEvent> {
  readonly kind = fireAlarm;
  /**
   * `find` reads this field from the instance, so a subclass changes the request just by
   * overriding it.
   */
  protected readonly form: object = { ...form, timeType: 'day', alarmPosition: '' };
  private readonly service = inject(EarlyWarnService);

  /**
   * Later spreads win: a filter in `query` replaces the empty default of the same name, and the
   * period replaces both. A missing start or end is sent as an empty string.
   */
  find({ createTime = '', endTime = '', ...query }: EventQuery & Paging): Observable<PageReply<FireAlarmEvent>> {
    return this.service.findFireChart({ ...this.form, ...query, startTime: createTime, endTime } as EventQuery & Paging);
  }

  countCauses(period: EventPeriod): Observable<ExceptionTypeCount[][]> {
    return this.service.loadFireEventFaultCount(period);
  }

  /**
   * Completes without a value, since `daysWith` gets the days from the list reply.
   */
  countDays(): Observable<never> {
    return EMPTY;
  }

  /**
   * `EventHistoryPage` calls this for the first page. A reply without a report gives an empty
   * array, which still counts as a result there and so replaces the chart of an earlier period.
   */
  override daysWith({ more }: Page<FireAlarmEvent>): EventDay[] {
    const { fireEventReportList: rows = [] } = (more ?? {}) as { fireEventReportList?: FireEventReportRow[] };
    return rows.map(({ createTime: day, eventTotal: total, ...counts }) => ({ day, total, counts }));
  }

  /**
   * Emits partial summaries in the order the replies arrive: one with the totals and rings, the
   * other with the devices. Subscribers must therefore merge them instead of replacing the whole
   * summary. A `Missing` reply is passed on unconverted. An error in either request ends the
   * merged stream.
   */
  watch({ createTime: startTime, endTime }: EventPeriod): Observable<Partial<DeviceSummary> | Missing> {
    const sums = this.service
      .fireAlarm({ startTime, endTime })
      .pipe(map((found) => (isMissing(found) ? found : summaryOf(found))));
    const hosts = this.service.findFireAlarm().pipe(map((found) => (isMissing(found) ? found : { devices: found.map(hostRow) })));
    return merge(sums, hosts);
  }

  describe(event: FireAlarmEvent): EventLine[] {
    const { createTime = '', recoverTime, recoverStatus, alarmPosition } = event;
    // Both are needed for a time range; a recovered event without a `recoverTime` shows just its
    // start.
    const isOver = recoverStatus === 1 && recoverTime;
    return [
      { text: isOver ? `${createTime} - ${recoverTime}` : createTime, ...this.recoveryAtEnd(event) },
      { ...this.typeLine(event), isUrgent: this.isOpen(event) },
      { icon: 'position', text: alarmPosition || '-' },
    ];
  }
}

/** Active events of fire alarm hosts, for the live screen. */
@Injectable({ providedIn: 'root' })
export class LiveFireEvents extends FireEvents {
  /**
   * Leaves out `timeType` and `alarmPosition`, which the history request adds.
   */
  protected override readonly form = form;

  /**
   * Shows the start time alone, and adds a fourth line if the event has a description.
   */
  override describe(event: FireAlarmEvent): EventLine[] {
    const { createTime = '', descripton, alarmPosition } = event;
    return [
      { text: createTime },
      { ...this.typeLine(event, '事件'), isUrgent: this.isOpen(event) },
      { icon: 'position', text: alarmPosition || '-' },
      ...(descripton ? [{ text: descripton }] : []),
    ];
  }
}

/**
 * Taken by position, so the order of the types in `fireAlarm` must match the sums they are paired
 * with in `summaryOf`.
 */
const [fire, fault, supervisory] = fireAlarm.events.types;

/**
 * `color` follows the spread, so the fire ring is red whatever colour its type has. Without an
 * argument, the totals are `undefined` rather than 0.
 */
function summaryOf({ deviceSum, deviceOnLineCount, fireSum, faultSum, monitorSum }: Partial<FireAlarmMonitorSums> = {}) {
  const rings = ringsOf([
    { ...fire, color: chartColors.red, count: fireSum },
    { ...fault, count: faultSum },
    { ...supervisory, count: monitorSum },
  ]);
  return { total: deviceSum, online: deviceOnLineCount, rings };
}

/**
 * Brand and model are joined without a space, and a missing one adds nothing: 'AB' and '200'
 * become 'AB200'.
 */
const hostRow = ({ fireAlarmNo, brand = '', model = '', deviceStatus }: FireAlarmHost) => ({
  fireAlarmNo,
  brand: brand + model,
  status: onlineText(deviceStatus),
});
