import { Directive, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import {
  ExceptionHandlingComponent,
  HandlingFormResult,
} from '@app/components/devices/exception-handling/exception-handling.component';
import { HandlingKind } from '@app/components/devices/exception-handling/handling-kinds';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { AlarmEvent, HandlingRecord } from '@app/services/alarm-event';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { isMissing, rowsOf } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { SignedInState } from '@app/services/session/signed-in-state';

const idIn = (event: AlarmEvent, field: string) => (event as unknown as Record<string, number>)[field];

/** Records what events of one kind turned out to be, and goes back to their list. */
@Directive()
export abstract class HandlingPage {
  abstract readonly kind: HandlingKind | undefined;
  /** The event, where it is handled alone. */
  device?: AlarmEvent;
  protected readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  protected readonly route = inject(ActivatedRoute).snapshot;
  readonly faultEventType = this.numberOf('faultEventType');
  @ViewChild(ExceptionHandlingComponent) protected readonly form?: ExceptionHandlingComponent;
  private readonly saving = new OneAtATime();
  private readonly user = inject(SignedInState).user;

  constructor() {
    guardWork();
  }

  /** What is to be handled; nothing as long as it is not known for sure. */
  protected abstract findEvents(): Promise<AlarmEvent[]>;

  validException(): Promise<void> {
    return this.saving.run(async () => {
      const events = await this.findEvents();
      if (!events.length || !this.kind || !this.form?.valid()) return;
      const back = this.basePageService.wayBack();
      const outcome = { message: '正在提交，请稍等', done: '提交成功', shownBy: [this.kind.lists] };
      const { kind } = this;
      if (!(await this.orders.send(() => this.save(kind, events), outcome))) return;
      await this.form.work.end();
      back();
    });
  }

  protected numberOf(name: string): number {
    return Number(this.route.paramMap.get(name)) || 0;
  }

  /** All handlings of an event, the newest first. */
  protected async findRecords(eventId: number, device: { deviceId: number; ownId: number }): Promise<HandlingRecord[]> {
    const { recordsOf, findRecords } = this.kind!;
    const query = { ...recordsOf(device), eventId, orderCols: ['createTime'], orderDesc: true };
    return rowsOf(await firstValueFrom(findRecords(query)));
  }

  private async save(kind: HandlingKind, events: AlarmEvent[]): Promise<ReplyEnvelope> {
    const form = this.form!;
    const result = await form.submit().catch(() => undefined);
    if (!result) return { msg: '图片上传失败' };
    if (form.mayHaveArrived) {
      // Some may have been handled in the same words before: only all of them tell.
      const found = events.map((event) => {
        const { id, deviceId } = event;
        return this.findRecords(id, { deviceId, ownId: idIn(event, kind.ownId) });
      });
      const handlings = await Promise.all(found);
      const missing = handlings.find(isMissing);
      if (missing) return { msg: missing.why };
      if (handlings.every((records) => records.some((record) => this.isRecordOf(result, record)))) return { status: 200 };
    }
    form.mayHaveArrived = true;
    await form.work.keep();
    const reply = await firstValueFrom(kind.save(this.submissionOf(kind, events, result)));
    form.mayHaveArrived = reply.status === undefined;
    return reply;
  }

  private isRecordOf({ id, describe = '', imgArr }: HandlingFormResult, record: HandlingRecord): boolean {
    const { deviceFaultTypeId, description = '', imgUrls = '', createUserName } = record;
    const isSame = deviceFaultTypeId === id && description === describe && createUserName === this.user.userName;
    return isSame && imgArr.split(';').every((address) => imgUrls.includes(address));
  }

  private submissionOf(kind: HandlingKind, events: AlarmEvent[], { id, describe, imgArr }: HandlingFormResult) {
    const idsOf = (field: string) => events.map((event) => idIn(event, field));
    return {
      deviceIds: idsOf('deviceId'),
      [`${kind.ownId}s`]: idsOf(kind.ownId),
      eventIds: idsOf('id'),
      deviceType: kind.savedType?.(this.device),
      deviceFaultTypeId: id,
      description: describe,
      imgUrls: imgArr,
    };
  }
}
