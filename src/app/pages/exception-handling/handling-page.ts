/*
 * Holds the submission shared by the forms for one and for several events. A subclass supplies the
 * kind and the events; `validException` checks them, then gives the form one callback to save and
 * another to find out whether the handling was stored. That second check reads the records of each
 * event and compares them with what was sent.
 */
import { Directive, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import {
  ExceptionHandlingComponent,
  HandlingFormResult,
} from '@app/components/devices/exception-handling/exception-handling.component';
import { HandlingKind } from '@app/components/devices/exception-handling/handling-kinds';
import { AlarmEvent, ExceptionHandlingSubmission, HandlingRecord } from '@app/services/alarm-event';
import { BasePageService } from '@app/services/base-page.service';
import { Missing, isMissing, rowsOf } from '@app/services/request/readers';
import { SignedInState } from '@app/services/session/signed-in-state';

/**
 * The name of the field differs by kind and is known only at run time, hence the cast.
 */
const idIn = (event: AlarmEvent, field: string) => (event as unknown as Record<string, number>)[field];

/**
 * `eventIds` and `deviceIds` run in parallel: the same position belongs to the same event.
 * Duplicate devices must therefore stay in.
 */
const submissionOf = (events: AlarmEvent[], { id, describe, imgArr }: HandlingFormResult): ExceptionHandlingSubmission => ({
  eventIds: events.map((event) => event.id),
  deviceIds: events.map(({ deviceId }) => deviceId),
  deviceFaultTypeId: id,
  description: describe,
  imgUrls: imgArr,
});

/** Base class of the forms to handle one or several events of the same kind. */
@Directive()
export abstract class HandlingPage {
  abstract readonly kind: HandlingKind | undefined;
  /** The event, if only one is handled. */
  device?: AlarmEvent;
  protected readonly basePageService = inject(BasePageService);
  protected readonly route = inject(ActivatedRoute).snapshot;
  /**
   * 0 stands for an absent or invalid parameter and becomes undefined, meaning that the type is
   * unknown.
   */
  readonly faultEventType = this.numberOf('faultEventType') || undefined;
  @ViewChild(ExceptionHandlingComponent) protected readonly form?: ExceptionHandlingComponent;
  private readonly user = inject(SignedInState).user;

  /** Resolves to the events to handle, or to [] if they could not be loaded. */
  protected abstract findEvents(): Promise<AlarmEvent[]>;

  async validException(): Promise<void> {
    const events = await this.findEvents();
    const { kind } = this;
    if (!events.length || !kind) return;
    // One incomplete event stops the whole submission, as all events are saved in a single call.
    if (events.some((event) => !event.id || !event.deviceId || !idIn(event, kind.ownId))) {
      return this.basePageService.toast({ message: '事件数据不完整，无法处理', duration: 2000 });
    }
    // Both callbacks use the `events` found above, so the check covers exactly the events that
    // were sent.
    await this.form?.submit(
      { message: '正在提交，请稍等', done: '提交成功', shownBy: [kind.lists] },
      (result) => kind.save(submissionOf(events, result), events, this.device),
      (result) => this.areAllStored(events, result),
    );
  }

  /**
   * Returns 0 if the parameter is absent or not a number, since NaN is falsy too.
   */
  protected numberOf(name: string): number {
    return Number(this.route.paramMap.get(name)) || 0;
  }

  /** Resolves to the handling records of an event, newest first. */
  protected async findRecords(eventId: number, device: { deviceId: number; ownId: number }): Promise<HandlingRecord[]> {
    // Both functions are called without their object, so a kind must not rely on `this` in them.
    const { recordsOf, findRecords } = this.kind!;
    const query = { ...recordsOf(device), eventId, orderCols: ['createTime'], orderDesc: true };
    return rowsOf(await firstValueFrom(findRecords(query)));
  }

  protected recordsOf(event: AlarmEvent): Promise<HandlingRecord[]> {
    return this.findRecords(event.id, { deviceId: event.deviceId, ownId: idIn(event, this.kind!.ownId) });
  }

  /** Whether the submitted text is stored for every event. Checking one is not enough: it may have had the same text before. */
  private async areAllStored(events: AlarmEvent[], sent: HandlingFormResult): Promise<boolean | Missing> {
    const handlings = await Promise.all(events.map((event) => this.recordsOf(event)));
    // An error while reading any records takes precedence, because it leaves open whether the
    // handling was stored. Otherwise every event needs at least one matching record.
    return handlings.find(isMissing) ?? handlings.every((records) => records.some((record) => this.isRecordOf(sent, record)));
  }

  private isRecordOf({ id, describe = '', imgArr, previousTime }: HandlingFormResult, record: HandlingRecord): boolean {
    const { deviceFaultTypeId, description = '', imgUrls = '', createUserName, createTime } = record;
    const isSame = deviceFaultTypeId === id && description === describe && createUserName === this.user.userName;
    // `previousTime` rules out an older record with the same text. Every photo sent must occur in
    // the record: "a.jpg;b.jpg" needs both addresses, in any order, and further photos do no harm.
    return isSame && createTime !== previousTime && imgArr.split(';').every((address) => imgUrls.includes(address));
  }
}
