import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Observable, ObservableInput, catchError, defer, firstValueFrom, from, of } from 'rxjs';
import { BasePageService } from './base-page.service';
import { isEqual } from './kept/merge-changes';
import { RefreshService, ScreenName } from './refresh.service';
import { mayBeInProgress, pollUntilExpired } from './request/http-options';
import { Missing, Unanswered, isMissing, missingBy } from './request/readers';
import { ReplyEnvelope, isSuccess } from './request/reply-envelope';
import { SignedInState } from './session/signed-in-state';
import { deepCopy } from './utilities';

const executed: ReplyEnvelope = { status: 200 };
const checkMessage = '正在确认上次提交的结果，最多需要1分钟';

export interface Order {
  /** Message while the request is running. */
  message?: string;
  /** Toast after a success. */
  done?: string | ((reply: ReplyEnvelope) => string | undefined);
  /** Toast if the backend rejects the order without a reason. */
  refused?: string;
  /** The screens that show the changed data. They reload after any response. */
  shownBy?: readonly ScreenName[];
  /**
   * Requests from the backend whether it has executed the order. Called if the response got lost. Emits `Missing.gone`
   * with a message if the order can't be executed any more, because someone else has changed the record.
   */
  arrived?: () => ObservableInput<boolean | Missing>;
  /** Whether the order can be sent twice without harm: the second time it changes nothing, or the backend rejects it. */
  isRepeatable?: boolean;
  /** Whether the order changes a stored record, so that it can be sent after an earlier version of itself. */
  isUpdate?: boolean;
  /** The submitted data, to tell a second attempt from another order. By default, the body of the request. */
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
type Request = (Observable<ReplyEnvelope> | (() => Promise<ReplyEnvelope>)) & { body?: object };

/** An order that is being sent in a session. */
interface Attempt extends Order {
  request: Request;
  key: string;
  session?: number;
}

/**
 * Sends requests that change data, and shows the result to the user. If a response gets lost, the next attempt on the
 * same screen first checks whether the backend has executed the previous order, so that nothing is saved twice. Nothing
 * is requested or sent after the session has ended, because another user may have logged in.
 */
@Injectable({ providedIn: 'root' })
export class Orders {
  private readonly basePageService = inject(BasePageService);
  private readonly refreshService = inject(RefreshService);
  private readonly router = inject(Router);
  private readonly state = inject(SignedInState);
  /** Orders without a response, by user and changed record. */
  private readonly lost = new Map<string, SentOrder>();

  /**
   * Resolves to whether the backend has executed the order. Rejects like a cancelled request if the session has ended.
   */
  async send(request: Request, order: Order = {}): Promise<boolean> {
    const { previous, record = this.router.url, shownBy = [], refused, done, content = request.body } = order;
    const { session, user } = this.state;
    const key = `${user.id}/${record}`;
    const attempt = { ...order, content: deepCopy(content), request, key, session };
    if (previous && !this.lost.has(key)) this.lost.set(key, previous);
    const reply = (await this.settlePrevious(attempt)) ?? (await this.deliver(attempt));
    this.state.assertSession(session);
    const lost = this.lost.get(key);
    if (isSuccess(reply) && !(lost?.isResent && mayBeInProgress(lost.sentAt))) this.lost.delete(key);
    for (const screen of shownBy) this.refreshService.addPage(screen);
    const isDone = this.basePageService.accepted(reply, refused);
    const message = typeof done === 'function' ? done(reply) : done;
    if (isDone && message) void this.basePageService.toast({ message });
    return isDone;
  }

  private async deliver(attempt: Attempt): Promise<ReplyEnvelope> {
    const { key, message = '提交中...' } = attempt;
    const previous = this.lost.get(key);
    // If the previous attempt could not be checked, neither can this one.
    if (previous && !previous.arrived) attempt.arrived = undefined;
    if (previous) previous.isResent = previous.isUpdate;
    const reply = await this.wait(this.execute(attempt), attempt, message);
    if (reply instanceof Unanswered) this.lost.set(key, { ...attempt, sentAt: reply.sentAt, isResent: previous?.isUpdate });
    return reply;
  }

  private wait<T>(result: Promise<T>, { inBackground }: Order, message: string, slowMessage?: string): Promise<T> {
    return inBackground ? result : this.basePageService.whileLoading(result, { message }, slowMessage);
  }

  private async execute(attempt: Attempt): Promise<ReplyEnvelope> {
    const { request, key, session, arrived } = attempt;
    this.state.assertSession(session);
    const reply = await firstValueFrom(typeof request === 'function' ? defer(request) : request);
    // After a lost response, the backend may reject the order because it has executed it already.
    const mayBeDone = reply instanceof Unanswered || (this.lost.has(key) && !isSuccess(reply));
    const fate = mayBeDone && (await this.ask(arrived, attempt));
    if (fate === true) return executed;
    return isMissing(fate) && fate.isGone ? { msg: fate.why } : reply;
  }

  /**
   * Checks the result of the previous order. Resolves to the response for the current order, or to undefined if it must
   * be sent.
   */
  private async settlePrevious(attempt: Attempt): Promise<ReplyEnvelope | undefined> {
    const previous = this.lost.get(attempt.key);
    const isSame = isEqual(previous?.content, attempt.content);
    if (!previous || (isSame && previous.isRepeatable)) return undefined;
    const fate = await this.wait(this.findResult(previous, attempt), attempt, checkMessage, checkMessage);
    if (isMissing(fate)) return { msg: fate.why };
    if (fate && isSame) return executed;
    const message = `上次提交${fate ? '已经成功' : '没有收到答复，可能已经成功'}。仍要再次提交吗？`;
    const isClear = fate === false || (fate && previous.isUpdate);
    if (!isClear && !(await this.basePageService.confirm({ message }))) return {};
    this.lost.delete(attempt.key);
    // If the previous order already has the same effect, a check can't tell whether this one was executed.
    if (fate && !previous.isUpdate && (await this.ask(attempt.arrived, attempt)) === true) attempt.arrived = undefined;
    return undefined;
  }

  /**
   * Whether the backend has executed an order, or undefined if this can't be checked. Waits as long as the order may be
   * in progress.
   */
  private async findResult(previous: SentOrder, attempt: Attempt): Promise<boolean | undefined | Missing> {
    const { arrived, isRepeatable, isResent, sentAt } = previous;
    if (!arrived && !isRepeatable) return undefined;
    const check = () => this.ask(isResent && mayBeInProgress(sentAt) ? () => of(false) : arrived, attempt);
    return (await pollUntilExpired(sentAt, check)) ?? false;
  }

  private async ask(arrived: Order['arrived'], { session }: Attempt): Promise<boolean | undefined | Missing> {
    this.state.assertSession(session);
    return arrived && firstValueFrom(from(arrived()).pipe(catchError((failure: unknown) => of(missingBy(failure)))));
  }
}
