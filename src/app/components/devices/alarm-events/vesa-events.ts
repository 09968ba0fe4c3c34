/*
 * Adapts the early-warning service to the history and live event screens. Callers pass createTime
 * and endTime while the service takes startTime and endTime, so find, countDays and watch
 * translate the names. Device answers go through summaryOf to totals, table rows and two rings, or
 * through sensorChips to filter chips. LiveVesaEvents inherits all this, adds two request fields
 * and removes the urgent mark.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { chartColors } from '@app/components/charts/house';
import { StateChip } from '@app/kinds/device-kind';
import { earlyWarning } from '@app/kinds/early-warning';
import { EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import { EarlyWarnService, VesaDeviceSummary, VesaEvent } from '@app/services/early-warn.service';
import { Missing, PageReply, Paging, isMissing } from '@app/services/request/readers';
import { formatDate, sumOf } from '@app/services/utilities';
import { EventLine } from './alarm-events';
import { DeviceSummary, EventDay, WatchedEvents, onlineText, ringsOf } from './watched-events';

/**
 * Compared with === because 0 is falsy and a missing type must not count as a fault.
 */
const faultCode = 0;
/** Start date for requests without a period. There are no older events. */
const firstDay = '2010-01-01';

/** Events of early-warning detectors, for the history screen. */
@Injectable({ providedIn: 'root' })
export class VesaEvents extends WatchedEvents<VesaEvent> {
  readonly kind = earlyWarning;
  protected readonly service = inject(EarlyWarnService);

  find({ createTime, endTime, ...query }: EventQuery & Paging): Observable<PageReply<VesaEvent>> {
    // Null or undefined dates are replaced, the start by firstDay and the end by today. Today is
    // computed on each call, so it stays current in a long session.
    const days = { startTime: createTime ?? firstDay, endTime: endTime ?? formatDate(new Date()) };
    // The empty eventTypeArr is a default that the query may override, while the dates come last
    // and win.
    return this.service.findEventListApp({ eventTypeArr: [], ...query, ...days } as EventQuery & Paging);
  }

  countCauses(period: EventPeriod): Observable<ExceptionTypeCount[][]> {
    return this.service.loadEarlyEventFaultCount(period);
  }

  countDays({ createTime: startTime, endTime }: EventPeriod): Observable<EventDay[]> {
    const rows = this.service.findVesaEventChart({ startTime, endTime, timeType: 'day', timeStr: startTime });
    // The row's startTime becomes the day, and whatever else the row holds becomes its counts.
    return rows.pipe(map((found) => found.map(({ startTime: day, ...counts }) => ({ day, counts }))));
  }

  watch({ createTime: startTime, endTime }: EventPeriod): Observable<DeviceSummary | Missing> {
    return this.service
      .findVesaDeviceListApp({ startTime, endTime })
      .pipe(map((found) => (isMissing(found) ? found : summaryOf(found))));
  }

  /** Returns the transmission devices of the project as filter chips. */
  findSensors(): Observable<StateChip[] | undefined> {
    const found = this.service.findVesaDeviceListApp();
    // Undefined means that the devices could not be read; an answer without devices gives an empty
    // list.
    return found.pipe(map((summary) => (summary && !isMissing(summary) ? sensorChips(summary.listObj) : undefined)));
  }

  describe(event: VesaEvent): EventLine[] {
    const { loopName = '', detector = '', detectorType, sensorName = '', eventDesc, handleMeasure, position } = event;
    return [
      { text: this.getTime(event), ...this.recoveryAtEnd(event) },
      this.typeLine(event),
      { text: `回路：${loopName} 探测器：${detector}` },
      { text: `类型：${detectorType || '--'}` },
      { text: `传输装置名称： ${sensorName}` },
      ...(eventDesc ? [{ text: `故障描述：${eventDesc}` }] : []),
      ...(event.eventType === faultCode ? [{ text: `处理措施：${handleMeasure || '-'}` }] : []),
      { icon: 'position', text: position || '-' },
    ];
  }

  private getTime({ createTime, recoverTime, recoverStatus }: VesaEvent): string {
    // Status 0 hides a recovery time even if one is set. A missing time is dropped together with
    // its separator, and slice cuts the seconds: '2026-03-04 05:06:07' becomes '2026-03-04 05:06'.
    const times = recoverStatus === 0 ? [createTime] : [createTime, recoverTime];
    return times.flatMap((time) => (time ? time.slice(0, 16) : [])).join('--');
  }
}

/** Active events of early-warning detectors, for the live screen. */
@Injectable({ providedIn: 'root' })
export class LiveVesaEvents extends VesaEvents {
  override find(query: EventQuery & Paging): Observable<PageReply<VesaEvent>> {
    // createTime is copied to timeStr here because super.find takes it out of the query and sends
    // it as startTime.
    return super.find({ timeType: 'day', timeStr: query['createTime'], ...query });
  }

  /** Not highlighted as urgent, because all events on the live screen are active. */
  protected override recoveryAtEnd(event: VesaEvent) {
    return { ...super.recoveryAtEnd(event), isUrgent: false };
  }
}

export const sensorChips = (devices: { sensorName?: string }[] = []): StateChip[] =>
  devices.flatMap(({ sensorName }) => (sensorName ? { text: sensorName, filter: { sensorName } } : []));

/**
 * Takes the fifth type by position, so reordering the types changes which name, key and colour the
 * second ring gets.
 */
const [, , , , fault] = earlyWarning.events.types;

/**
 * Defaults cover an absent answer or list, so devices is then empty. With actionTotal 1 and
 * faultTotal 4, the rings hold 1 and 4 of a whole of 5.
 */
function summaryOf(found: Partial<VesaDeviceSummary> = {}): DeviceSummary {
  const { totalCount: total, onlineCount: online, listObj = [], eventItem = {} } = found;
  const { actionTotal, fireAlarm1Total, fireAlarm2Total, alarmTotal, faultTotal } = eventItem;
  const alarms = sumOf([actionTotal, fireAlarm1Total, fireAlarm2Total, alarmTotal]);
  return {
    total,
    online,
    devices: listObj.map(({ sensorName, deviceStatus }) => ({ sensorName, status: onlineText(deviceStatus) })),
    rings: ringsOf([
      { name: '火警', key: 'alarmTotal', color: chartColors.red, count: alarms },
      { ...fault, count: faultTotal },
    ]),
  };
}
