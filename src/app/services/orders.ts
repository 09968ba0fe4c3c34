import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Observable, ObservableInput, catchError, defer, firstValueFrom, from, of } from 'rxjs';
import { NetworkService } from '@app/platform/network';
import { BasePageService } from './base-page.service';
import { RefreshService } from './refresh.service';
import { pollUntilExpired } from './request/http-options';
import { Missing, isMissing, missingBy, unanswered } from './request/readers';
import { ReplyEnvelope, isSuccess } from './request/reply-envelope';
import { SignedInState } from './session/signed-in-state';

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
  /** Requests from the backend whether it has executed the order. Called if the response got lost. */
  arrived?: () => ObservableInput<boolean | Missing>;
  /** Whether the order can be executed twice without harm. */
  isRepeatable?: boolean;
  /** The submitted data, if the user can change them before the next attempt. */
  content?: unknown;
  /** Time of a submission that got no response before the app was closed. */
  sentAt?: number;
  /** Stores the time of submission for the next start of the app, or deletes it after a response. */
  noteSentAt?: (sentAt?: number) => Promise<void>;
}

/** A function is called only when the result of the previous order is known. */
type Request = Observable<ReplyEnvelope> | (() => Promise<ReplyEnvelope>);

/** An order that got no response. */
interface Unanswered extends Pick<Order, 'arrived' | 'isRepeatable'> {
  content?: string;
  /** Time when the connection broke, so the request was sent earlier. */
  sentAt: number;
}

/**
 * Sends requests that change data, and shows the result to the user. If a response gets lost, the next attempt on the
 * same screen first checks whether the backend has executed the previous order, so that nothing is saved twice.
 */
@Injectable({ providedIn: 'root' })
export class Orders {
  private readonly basePageService = inject(BasePageService);
  private readonly refreshService = inject(RefreshService);
  private readonly network = inject(NetworkService);
  private readonly router = inject(Router);
  private readonly state = inject(SignedInState);
  private readonly unanswered = new Map<string, Unanswered>();

  /** Resolves to whether the backend has executed the order. */
  async send(request: Request, order: Order = {}): Promise<boolean> {
    const key = `${this.state.session}${this.router.url}`;
    const content = JSON.stringify(order.content);
    const reply = (await this.settlePrevious(key, content, order)) ?? (await this.deliver(key, content, request, order));
    if (isSuccess(reply)) this.unanswered.delete(key);
    for (const screen of order.shownBy ?? []) this.refreshService.addPage(screen);
    const isDone = this.basePageService.accepted(reply, order.refused);
    const message = typeof order.done === 'function' ? order.done(reply) : order.done;
    if (isDone && message) void this.basePageService.toast({ message });
    return isDone;
  }

  private async deliver(
    key: string,
    content: string | undefined,
    request: Request,
    { message = '提交中...', noteSentAt, arrived, isRepeatable }: Order,
  ): Promise<ReplyEnvelope> {
    const { connected } = this.network;
    if (connected) await noteSentAt?.(Date.now());
    const reply = await this.basePageService.whileLoading(typeof request === 'function' ? defer(request) : request, { message });
    if (reply !== unanswered) {
      await noteSentAt?.();
      this.unanswered.delete(key);
    } else if ((await read(arrived)) === true) return executed;
    else if (connected) this.unanswered.set(key, { arrived, isRepeatable, content, sentAt: Date.now() });
    return reply;
  }

  /**
   * Checks the result of the previous order. Resolves to the response for the current order, or to undefined if it must
   * be sent.
   */
  private async settlePrevious(key: string, content: string | undefined, order: Order): Promise<ReplyEnvelope | undefined> {
    const { sentAt } = order;
    const previous = this.unanswered.get(key) ?? (sentAt === undefined ? undefined : { ...order, content, sentAt });
    const isSame = previous?.content === content;
    if (!previous || (isSame && order.isRepeatable)) return undefined;
    const fate = await this.basePageService.whileLoading(this.findResult(previous), { message: '正在确认上次提交的结果...' });
    if (isMissing(fate)) return { msg: fate.why };
    if (fate && isSame) return executed;
    if (fate !== undefined) return undefined;
    const message = '上次提交没有收到答复，可能已经成功。仍要再次提交吗？';
    return (await this.basePageService.confirm({ message })) ? undefined : {};
  }

  /**
   * Whether the backend has executed an order, or undefined if this can't be checked. Waits as long as the order may be
   * in progress.
   */
  private async findResult({ arrived, isRepeatable, sentAt }: Unanswered): Promise<boolean | undefined | Missing> {
    if (!arrived && !isRepeatable) return undefined;
    return (await pollUntilExpired(sentAt, () => read(arrived))) ?? false;
  }
}

const read = async (arrived: Order['arrived']): Promise<boolean | undefined | Missing> =>
  arrived && firstValueFrom(from(arrived()).pipe(catchError((failure: unknown) => of(missingBy(failure)))));
