/*
 * Adapts the fire eye service to the common event screens. Lists and counts come from separate
 * requests, two of which expect the start of the period as `startTime`. For a row, recovery and
 * handling are judged separately, so an event can be over and still need attention.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { FireEyePipe } from '@app/components/ui/pipes/fire-eye.pipe';
import { fireEye } from '@app/kinds/fire-eye';
import { EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import { FireEyeEvent, FireEyeService } from '@app/services/fire-eye.service';
import { PageReply, Paging } from '@app/services/request/readers';
import { AlarmEvents, EventCounts, EventLine, isHandled } from './alarm-events';

@Injectable({ providedIn: 'root' })
export class EyeEvents extends AlarmEvents<FireEyeEvent> {
  readonly kind = fireEye;
  private readonly service = inject(FireEyeService);
  /**
   * Created directly rather than injected, because it is used as a plain formatter for the name
   * and colour of an event type.
   */
  private readonly texts = new FireEyePipe();

  find({ createTime: startTime, ...query }: EventQuery & Paging): Observable<PageReply<FireEyeEvent>> {
    return this.service.fireeyeEventListData({ ...query, startTime } as EventQuery & Paging);
  }

  count({ createTime: startTime, endTime }: EventPeriod): Observable<EventCounts | undefined> {
    return this.service.loadFireEventReasonCount({ startTime, endTime });
  }

  /**
   * Passes the period on as it is, with `createTime`, unlike `find` and `count`.
   */
  countCauses(period: EventPeriod): Observable<ExceptionTypeCount[][]> {
    return this.service.loadFireEventAbnormalCount(period);
  }

  /**
   * Joins whichever times exist: without a `recoverTime`, the text runs from `createTime` to
   * `endHeartbeatTime`. The first line is green if the event has recovered, while the line with
   * the channel is green or red depending on whether it was handled. Channel 0 is tested
   * separately, because `||` alone would replace it with '/'. Using `||` for the other
   * placeholders also covers empty strings.
   */
  describe(event: FireEyeEvent): EventLine[] {
    const { createTime, recoverTime, endHeartbeatTime, recoverStatus, recoverStatusDesc, eventType } = event;
    const { deviceSysName = '', videoName, checkPointQrNo, channelNo, videoLocation } = event;
    const isSettled = isHandled(this.kind.handling, event);
    return [
      {
        text: [createTime, recoverTime, endHeartbeatTime].filter(Boolean).join(' - '),
        end: recoverStatusDesc,
        isSettled: recoverStatus === 1,
      },
      {
        text: `${deviceSysName}摄像机名称：${videoName || '---'}`,
        end: this.texts.transform(eventType, 'event'),
        color: this.texts.transform(eventType, 'color'),
      },
      { icon: 'qrno', text: `巡查点ID：${checkPointQrNo || '/'}` },
      {
        icon: 'sensor',
        text: `通道号：${channelNo === 0 ? 0 : channelNo || '/'}`,
        end: isSettled ? '已处理' : '待处理',
        isSettled,
        isUrgent: !isSettled,
      },
      { icon: 'position', text: videoLocation || '/' },
    ];
  }
}
