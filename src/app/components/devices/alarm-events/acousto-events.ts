/*
 * Connects acousto-optic alarms to the shared event list. The list base class gathers period,
 * search text and filters into a query, which `find` passes to the backend service, and `describe`
 * turns an event into lines of text. A component reaches this code through the `AlarmEvents`
 * token, so its providers must map that token to `AcoustoEvents`.
 */
import { Directive, Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { acoustoOptic } from '@app/kinds/acousto-optic';
import { eventColors } from '@app/kinds/device-kind';
import { AcoustoOpticsService, LinkageEvent } from '@app/services/acousto-optics.service';
import { EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import { PageReply, Paging } from '@app/services/request/readers';
import { AlarmEventListBase } from './alarm-event-list-page';
import { AlarmEvents, EventCounts, EventLine } from './alarm-events';

/**
 * Keyed by `eventType`. A type that isn't listed, such as 2, gets the alarm colour in `colorOf`.
 */
const typeColors: Record<number, string | undefined> = { 1: eventColors.low, 3: eventColors.offline, 4: '#aaa' };

@Injectable({ providedIn: 'root' })
export class AcoustoEvents extends AlarmEvents<LinkageEvent> {
  readonly kind = acoustoOptic;
  private readonly service = inject(AcoustoOpticsService);

  find(query: EventQuery & Paging): Observable<PageReply<LinkageEvent>> {
    return this.service.eventItemsData(query);
  }

  count(period: EventPeriod): Observable<EventCounts | undefined> {
    return this.service.eventPieChartData(period);
  }

  countCauses(period: EventPeriod): Observable<ExceptionTypeCount[][]> {
    return this.service.loadEventFaultCount(period);
  }

  describe(event: LinkageEvent): EventLine[] {
    const { createTime = '', endHeartbeatTime, recoverStatus, recoverStatusDesc } = event;
    const { checkPointQrNo, faultCheckPointQrNo = '', sensorId = '', buildingName, floorName, pointLocation } = event;
    // Without an end heartbeat, the line shows just the creation time, with no dangling dash.
    const time = endHeartbeatTime ? `${createTime} - ${endHeartbeatTime}` : createTime;
    const handling = this.handledAtEnd(event);
    return [
      { text: time, end: recoverStatusDesc, isSettled: recoverStatus === 1 },
      { icon: 'qrno', text: `巡查点ID:${checkPointQrNo || faultCheckPointQrNo}`, ...this.typeAtEnd(event) },
      { icon: 'sensor', text: `传感器ID：${sensorId}`, ...handling, isUrgent: !handling.isSettled },
      { icon: 'position', text: [buildingName, floorName, pointLocation].filter(Boolean).join('') },
    ];
  }

  protected override colorOf({ eventType = 0 }: LinkageEvent): string {
    return typeColors[eventType] ?? eventColors.alarm;
  }
}

/** Base class of the components that list the events of acousto-optic alarms. */
@Directive()
export abstract class AcoustoEventList extends AlarmEventListBase {
  override readonly pageSize = 10;
  protected override readonly searchesAsTyped = true;

  /**
   * Leaves out the sort fields that the base class adds: the request has just period or opened
   * event, search text and filters.
   */
  protected override criteria(): EventQuery {
    return this.choices();
  }
}
