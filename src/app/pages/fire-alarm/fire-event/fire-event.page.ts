import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { fireAlarm } from '@app/kinds/fire-alarm';
import { BasePageService } from '@app/services/base-page.service';
import { EarlyWarnService, FireAlarmEvent } from '@app/services/early-warn.service';
import { BegunWork } from '@app/services/kept/begun-work';
import { changesSince } from '@app/services/kept/changes-since';
import { OneAtATime } from '@app/services/one-at-a-time';

const supervisory = 2;

/** Takes down why an event of a fire alarm host was attended to late, and what a supervisory signal meant. */
@Component({
  selector: 'app-fire-event',
  templateUrl: 'fire-event.page.html',
  standalone: false,
})
export class FireEventPage {
  private readonly event = parse(inject(ActivatedRoute).snapshot.queryParamMap.get('item'));
  readonly falutData = [
    { label: '报警主机', value: this.event.transDeviceName || '-' },
    { label: '报警设备', value: this.event.alarmDeviceName || '-' },
    { label: '发生时间', value: this.event.createTime || '-' },
    { label: '事件类型', value: this.event.eventTypeDesc || '-' },
    { label: '具体位置', value: this.event.alarmPosition || '-' },
  ];
  readonly isSupervisory = this.event.eventType === supervisory;
  readonly monitorTypes = [
    { value: 1, text: '正常监视' },
    { value: 2, text: '异常监视' },
  ];
  monitorType = this.event.monitorType || 1;
  remarks = this.event.remarks === '/' ? '' : this.event.remarks || '';
  /** What was recorded as the form began, and what was sent since: the backend may have any of it. */
  private known = [this.remarks];
  private readonly begun = { remarks: this.remarks, monitorType: this.monitorType };
  readonly saving = new OneAtATime();

  private readonly earlyWarnService = inject(EarlyWarnService);
  private readonly basePageService = inject(BasePageService);

  private readonly work = new BegunWork('fireEvent', {
    read: () => {
      const { known, begun, remarks, monitorType } = this;
      return { known, begun, written: { remarks, monitorType } };
    },
    take: ({ known, begun, written }) => {
      // What somebody else has recorded meanwhile stays.
      if (known.includes(this.remarks)) Object.assign(this, { known }, changesSince(begun, written));
    },
  });

  constructor() {
    guardWork();
    void this.work.resume(this.event.id ?? '');
  }

  cancel(): void {
    this.basePageService.back();
  }

  faultSubmit(): Promise<void> {
    return this.saving.run(async () => {
      const { remarks, monitorType, isSupervisory } = this;
      const back = this.basePageService.wayBack();
      this.known.push(remarks);
      await this.work.keep();
      const status = { id: this.event.id || ('' as const), remarks, ...(isSupervisory && { monitorType }) };
      const request = this.earlyWarnService.updateFiretStatus(status);
      const shownBy = [fireAlarm.handling.lists];
      if (!(await this.basePageService.send(request, { done: '提交成功', refused: '更新失败', shownBy }))) return;
      await this.work.end();
      back();
    });
  }
}

function parse(item: string | null): Partial<FireAlarmEvent> {
  try {
    return (JSON.parse(item ?? '') as Partial<FireAlarmEvent> | null) ?? {};
  } catch {
    return {};
  }
}
