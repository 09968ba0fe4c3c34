import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Observable, ObservableInput, catchError, defer, firstValueFrom, from, of } from 'rxjs';
import { BasePageService } from './base-page.service';
import { RefreshService } from './refresh.service';
import { askUntilExpired } from './request/http-options';
import { Missing, Unanswered, isMissing, missingBy } from './request/readers';
import { ReplyEnvelope, isSuccess } from './request/reply-envelope';
import { SignedInState } from './session/signed-in-state';

const carriedOut: ReplyEnvelope = { status: 200 };

export interface Order {
  /** Shown while the order is sent. */
  message?: string;
  /** Toast after a success. */
  done?: string | ((reply: ReplyEnvelope) => string | undefined);
  /** Toast after a refusal without a reason. */
  refused?: string;
  /** The screens that show the changed data, as `RefreshService` names them. They reload whatever the reply was. */
  shownBy?: readonly string[];
  /** Reads from the backend whether it has carried out the order. Called when the reply got lost. */
  arrived?: () => ObservableInput<boolean | Missing>;
  /** To send the order twice does no harm: the second time it changes nothing, or the backend refuses it. */
  isRepeatable?: boolean;
  /** What the user sends, where he can change it before he tries again. */
  content?: unknown;
  /** When the order was sent before the phone closed the app, if its reply is not known. */
  sentAt?: number;
}

/** Begins only once the fate of the previous order is known. */
type Request = Observable<ReplyEnvelope> | (() => Promise<ReplyEnvelope>);

/** An order whose reply got lost. */
interface Lost extends Pick<Order, 'arrived' | 'isRepeatable'> {
  content?: string;
  sentAt: number;
}

/**
 * Sends what changes data in the backend, and tells the user how it ended. When a reply gets lost, the next attempt on the same
 * screen first finds out whether the backend has carried out the previous one, so that nothing is saved twice.
 */
@Injectable({ providedIn: 'root' })
export class Orders {
  private readonly basePageService = inject(BasePageService);
  private readonly refreshService = inject(RefreshService);
  private readonly router = inject(Router);
  private readonly state = inject(SignedInState);
  /** By the session and the screen. */
  private readonly lost = new Map<string, Lost>();

  /** Resolves to whether the backend has carried out the order. */
  async send(request: Request, order: Order = {}): Promise<boolean> {
    const { sentAt, shownBy = [], refused, done } = order;
    const key = `${this.state.session}${this.router.url}`;
    const content = JSON.stringify(order.content);
    if (sentAt !== undefined && !this.lost.has(key)) this.lost.set(key, { ...order, content, sentAt });
    const reply = (await this.settlePrevious(key, content)) ?? (await this.deliver(key, content, request, order));
    if (isSuccess(reply)) this.lost.delete(key);
    for (const screen of shownBy) this.refreshService.addPage(screen);
    const isDone = this.basePageService.accepted(reply, refused);
    const message = typeof done === 'function' ? done(reply) : done;
    if (isDone && message) void this.basePageService.toast({ message });
    return isDone;
  }

  private async deliver(key: string, content: string | undefined, request: Request, order: Order): Promise<ReplyEnvelope> {
    const { message = '提交中...', arrived, isRepeatable } = order;
    const reply = await this.basePageService.whileLoading(this.carryOut(key, request, arrived), { message });
    if (reply instanceof Unanswered) this.lost.set(key, { arrived, isRepeatable, content, sentAt: reply.sentAt });
    return reply;
  }

  private async carryOut(key: string, request: Request, arrived: Order['arrived']): Promise<ReplyEnvelope> {
    const reply = await firstValueFrom(typeof request === 'function' ? defer(request) : request);
    // After a lost reply, a refusal can mean that the backend has carried out the order already.
    const mayBeDone = reply instanceof Unanswered || (this.lost.has(key) && !isSuccess(reply));
    return mayBeDone && (await read(arrived)) === true ? carriedOut : reply;
  }

  /** What became of the previous order: the reply to this one, or undefined when this one is still to be sent. */
  private async settlePrevious(key: string, content: string | undefined): Promise<ReplyEnvelope | undefined> {
    const previous = this.lost.get(key);
    const isSame = previous?.content === content;
    if (!previous || (isSame && previous.isRepeatable)) return undefined;
    const fate = await this.basePageService.whileLoading(this.fateOf(previous), { message: '正在确认上次提交的结果...' });
    if (isMissing(fate)) return { msg: fate.why };
    if (fate && isSame) return carriedOut;
    const message = '上次提交没有收到答复，可能已经成功。仍要再次提交吗？';
    if (fate === undefined && !(await this.basePageService.confirm({ message }))) return {};
    this.lost.delete(key);
    return undefined;
  }

  /** Whether the backend has carried out an order, known once it can't be in progress any more; undefined where nothing tells. */
  private async fateOf({ arrived, isRepeatable, sentAt }: Lost): Promise<boolean | undefined | Missing> {
    if (!arrived && !isRepeatable) return undefined;
    return (await askUntilExpired(sentAt, () => read(arrived))) ?? false;
  }
}

const read = async (arrived: Order['arrived']): Promise<boolean | undefined | Missing> =>
  arrived && firstValueFrom(from(arrived()).pipe(catchError((failure: unknown) => of(missingBy(failure)))));
