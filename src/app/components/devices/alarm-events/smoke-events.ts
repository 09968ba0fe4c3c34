/*
 * Connects smoke detectors to the alarm event screens. Lists, counts and causes are requested from
 * SmokeDetectorService, and only the list query is converted by floorInList first. One event
 * becomes five lines in describe, which uses helpers inherited from AlarmEvents for the time, the
 * handling state and the type.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { smoke } from '@app/kinds/smoke';
import { EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import { PageReply, Paging } from '@app/services/request/readers';
import { SmokeAlarmEvent, SmokeDetectorService } from '@app/services/smoke-detector.service';
import { AlarmEvents, EventCounts, EventLine, floorInList } from './alarm-events';

@Injectable({ providedIn: 'root' })
export class SmokeEvents extends AlarmEvents<SmokeAlarmEvent> {
  readonly kind = smoke;
  private readonly service = inject(SmokeDetectorService);

  find(query: EventQuery & Paging): Observable<PageReply<SmokeAlarmEvent>> {
    return this.service.getAlarmEvents(floorInList(query));
  }

  count(period: EventPeriod): Observable<EventCounts | undefined> {
    return this.service.loadEventCount(period);
  }

  countCauses(period: EventPeriod): Observable<ExceptionTypeCount[][]> {
    return this.service.loadEventFaultCount(period);
  }

  /**
   * Missing parts of the location are dropped before joining, so 'A栋', no floor and '大厅' give
   * 'A栋大厅'. An undefined id leaves just its label.
   */
  describe(event: SmokeAlarmEvent): EventLine[] {
    const { deviceName = '', deviceQrNo, checkPointQrNo = '', sensorId = '', buildingName, floorName, pointLocation } = event;
    return [
      this.timeLine(event),
      { text: deviceName, note: deviceQrNo, ...this.handledAtEnd(event) },
      { icon: 'qrno', text: `巡查点ID:${checkPointQrNo}`, ...this.typeAtEnd(event) },
      { icon: 'sensor', text: `传感器ID:${sensorId}` },
      { icon: 'position', text: [buildingName, floorName, pointLocation].filter(Boolean).join('') },
    ];
  }
}
