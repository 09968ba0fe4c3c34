/*
 * Lets the user add remarks to one fire alarm event, which arrives as JSON in the `item` query
 * parameter. The parsed event supplies the displayed details at once, while the form reads the
 * stored note from the backend by the event's id. Submitting sends the remarks, and for
 * supervisory events also the monitoring type.
 */
import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Observable, map, of } from 'rxjs';
import { fireAlarm } from '@app/kinds/fire-alarm';
import { BasePageService } from '@app/services/base-page.service';
import { EarlyWarnService, FireAlarmEvent } from '@app/services/early-warn.service';
import { RecordForm } from '@app/services/kept/record-form';
import { Missing, isMissing } from '@app/services/request/readers';
import { formatDate } from '@app/services/utilities';

const supervisory = 2;
const handled = 2;

interface FireNote {
  remarks: string;
  monitorType: number;
  confirms: number;
}

/** Form to explain why an event of a fire alarm host was handled late, or what a supervisory signal meant. */
@Component({
  selector: 'app-fire-event',
  templateUrl: 'fire-event.page.html',
  standalone: false,
})
export class FireEventPage implements OnInit {
  /**
   * Must stay the first field, because the initializers below read it.
   */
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
  private readonly earlyWarnService = inject(EarlyWarnService);
  private readonly basePageService = inject(BasePageService);
  readonly form = new RecordForm<FireNote>('fireEvent', {
    empty: noteOf({}),
    read: () => this.read(),
    // The form holds a monitoring type for each event, since `noteOf` defaults it to 1, so it is
    // dropped here unless the event is supervisory.
    save: ({ remarks, monitorType: type }) => {
      const monitorType = this.isSupervisory ? type : undefined;
      return this.earlyWarnService.updateFiretStatus({ id: this.event.id || '', remarks, monitorType });
    },
  });

  ngOnInit(): void {
    void this.form.open(this.event.id ?? '');
  }

  cancel(): void {
    this.basePageService.back();
  }

  faultSubmit(): Promise<void> {
    // The backend marks the event as handled, even if the text is empty.
    this.form.value.confirms = handled;
    return this.form.submit({ done: '提交成功', refused: '更新失败', shownBy: [fireAlarm.handling.lists] });
  }

  /**
   * Without an id there is nothing to look up, so the note comes from the query parameter. That is
   * also the fallback if the answer has no row with this id, whereas a `Missing` answer is passed
   * on to the form.
   */
  private read(): Observable<FireNote | Missing> {
    const { id } = this.event;
    if (!id) return of(noteOf(this.event));
    // The range runs from 2000 to today, so that older events are found too.
    const events = this.earlyWarnService.findFireChart({ id, startTime: '2000-01-01', endTime: formatDate(new Date()) });
    return events.pipe(
      map((page) => (isMissing(page) ? page : noteOf(page.rows.find((event) => event.id === id) ?? this.event))),
    );
  }
}

/**
 * Turns a remark of "/" into an empty text, and a monitoring type of 0 or undefined into 1.
 */
const noteOf = ({ remarks = '', monitorType, confirms = 1 }: Partial<FireAlarmEvent>): FireNote => ({
  remarks: remarks === '/' ? '' : remarks,
  monitorType: monitorType || 1,
  confirms,
});

/**
 * A missing parameter, malformed JSON and a JSON `null` all give an empty event, so the page opens
 * with "-" for each detail instead of throwing.
 */
function parse(item: string | null): Partial<FireAlarmEvent> {
  try {
    return (JSON.parse(item ?? '') as Partial<FireAlarmEvent> | null) ?? {};
  } catch {
    return {};
  }
}
