import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Observable, ObservableInput, catchError, defer, firstValueFrom, from, of } from 'rxjs';
import { BasePageService } from './base-page.service';
import { isEqual } from './kept/merge-changes';
import { RefreshService } from './refresh.service';
import { mayBeInProgress, pollUntilExpired } from './request/http-options';
import { Missing, Unanswered, isMissing, missingBy } from './request/readers';
import { ReplyEnvelope, isSuccess } from './request/reply-envelope';
import { SignedInState } from './session/signed-in-state';
import { deepCopy } from './utilities';

const executed: ReplyEnvelope = { status: 200 };

export interface Order {
  /** Message while the request is running. */
  message?: string;
  /** Toast after a success. */
  done?: string | ((reply: ReplyEnvelope) => string | undefined);
  /** Toast if the backend rejects the order without a reason. */
  refused?: string;
  /** The screens that show the changed data, by their names in `RefreshService`. They reload after any response. */
  shownBy?: readonly string[];
  /**
   * Requests from the backend whether it has executed the order. Called if the response got lost. Emits `Missing.gone`
   * with a message if the order can't be executed any more, because someone else has changed the record.
   */
  arrived?: () => ObservableInput<boolean | Missing>;
  /** Whether the order can be sent twice without harm: the second time it changes nothing, or the backend rejects it. */
  isRepeatable?: boolean;
  /** Whether the order changes a stored record, so that it can be sent after an earlier version of itself. */
  isUpdate?: boolean;
  /** The submitted data, if the user can change them before the next attempt. */
  content?: unknown;
  /**
   * Identifies the changed record, if the screen can change several ones or if several screens can change it. By default,
   * the URL of the screen.
   */
  record?: string;
  /** Shows no loading indicator, because the screen shows the progress itself. */
  inBackground?: boolean;
  /** An earlier version of the order that got no response before the app was closed. */
  previous?: SentOrder;
}

/** An order that got no response. */
export interface SentOrder extends Pick<Order, 'arrived' | 'isRepeatable' | 'isUpdate' | 'content'> {
  sentAt: number;
  /** Whether this update was sent twice: even if one request succeeds, the other may still be in progress. */
  isResent?: boolean;
}

/** A function is called only when the result of the previous order is known. */
type Request = Observable<ReplyEnvelope> | (() => Promise<ReplyEnvelope>);

/**
 * Sends requests that change data, and shows the result to the user. If a response gets lost, the next attempt on the
 * same screen first checks whether the backend has executed the previous order, so that nothing is saved twice.
 */
@Injectable({ providedIn: 'root' })
export class Orders {
  private readonly basePageService = inject(BasePageService);
  private readonly refreshService = inject(RefreshService);
  private readonly router = inject(Router);
  private readonly state = inject(SignedInState);
  /** Orders without a response, by session and changed record. */
  private readonly lost = new Map<string, SentOrder>();

  /** Resolves to whether the backend has executed the order. */
  async send(request: Request, order: Order = {}): Promise<boolean> {
    const { previous, record = this.router.url, shownBy = [], refused, done } = order;
    const key = `${this.state.session}${record}`;
    if (previous && !this.lost.has(key)) this.lost.set(key, previous);
    const sent = { ...order, content: deepCopy(order.content) };
    const reply = (await this.settlePrevious(key, sent)) ?? (await this.deliver(key, request, sent));
    const lost = this.lost.get(key);
    if (isSuccess(reply) && !(lost?.isResent && mayBeInProgress(lost.sentAt))) this.lost.delete(key);
    for (const screen of shownBy) this.refreshService.addPage(screen);
    const isDone = this.basePageService.accepted(reply, refused);
    const message = typeof done === 'function' ? done(reply) : done;
    if (isDone && message) void this.basePageService.toast({ message });
    return isDone;
  }

  private async deliver(key: string, request: Request, order: Order): Promise<ReplyEnvelope> {
    const { message = '提交中...' } = order;
    const previous = this.lost.get(key);
    // If the previous attempt could not be checked, neither can this one.
    const arrived = previous && !previous.arrived ? undefined : order.arrived;
    if (previous) previous.isResent = previous.isUpdate;
    const reply = await this.wait(this.execute(key, request, arrived), order, message);
    if (reply instanceof Unanswered)
      this.lost.set(key, { ...order, arrived, sentAt: reply.sentAt, isResent: previous?.isUpdate });
    return reply;
  }

  private wait<T>(result: Promise<T>, { inBackground }: Order, message: string): Promise<T> {
    return inBackground ? result : this.basePageService.whileLoading(result, { message });
  }

  private async execute(key: string, request: Request, arrived: Order['arrived']): Promise<ReplyEnvelope> {
    const reply = await firstValueFrom(typeof request === 'function' ? defer(request) : request);
    // After a lost response, the backend may reject the order because it has executed it already.
    const mayBeDone = reply instanceof Unanswered || (this.lost.has(key) && !isSuccess(reply));
    const fate = mayBeDone && (await read(arrived));
    if (fate === true) return executed;
    return isMissing(fate) && fate.isGone ? { msg: fate.why } : reply;
  }

  /**
   * Checks the result of the previous order. Resolves to the response for the current order, or to undefined if it must
   * be sent.
   */
  private async settlePrevious(key: string, order: Order): Promise<ReplyEnvelope | undefined> {
    const previous = this.lost.get(key);
    const isSame = isEqual(previous?.content, order.content);
    if (!previous || (isSame && previous.isRepeatable)) return undefined;
    const fate = await this.wait(this.findResult(previous), order, '正在确认上次提交的结果...');
    if (isMissing(fate)) return { msg: fate.why };
    if (fate && isSame) return executed;
    const message = `上次提交${fate ? '已经成功' : '没有收到答复，可能已经成功'}。仍要再次提交吗？`;
    const isClear = fate === false || (fate && previous.isUpdate);
    if (!isClear && !(await this.basePageService.confirm({ message }))) return {};
    this.lost.delete(key);
    // If the previous order already has the same effect, a check can't tell whether this one was executed.
    if (fate && !previous.isUpdate && (await read(order.arrived)) === true) order.arrived = undefined;
    return undefined;
  }

  /**
   * Whether the backend has executed an order, or undefined if this can't be checked. Waits as long as the order may be
   * in progress.
   */
  private async findResult({ arrived, isRepeatable, isResent, sentAt }: SentOrder): Promise<boolean | undefined | Missing> {
    if (!arrived && !isRepeatable) return undefined;
    const check = () => (isResent && mayBeInProgress(sentAt) ? Promise.resolve(false) : read(arrived));
    return (await pollUntilExpired(sentAt, check)) ?? false;
  }
}

const read = async (arrived: Order['arrived']): Promise<boolean | undefined | Missing> =>
  arrived && firstValueFrom(from(arrived()).pipe(catchError((failure: unknown) => of(missingBy(failure)))));
