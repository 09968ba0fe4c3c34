import { TestBed } from '@angular/core/testing';
import { Observable, defer, of, timer } from 'rxjs';
import { map } from 'rxjs/operators';
import { NetworkService } from '@app/platform/network';
import { BasePageService } from './base-page.service';
import { Order, Orders } from './orders';
import { RefreshService } from './refresh.service';
import { orderTimeout } from './request/http-options';
import { Missing, unanswered } from './request/readers';
import { ReplyEnvelope } from './request/reply-envelope';

const accepted = { status: 200 };

describe('Orders', () => {
  const toast = vi.fn();
  const confirm = vi.fn<() => Promise<boolean>>();
  let orders: Orders;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.resetAllMocks();
    const basePageService = TestBed.inject(BasePageService);
    vi.spyOn(basePageService, 'toast').mockImplementation(({ message } = {}) => Promise.resolve(toast(message)));
    vi.spyOn(basePageService, 'confirm').mockImplementation(confirm);
    vi.spyOn(basePageService, 'whileLoading').mockImplementation(async (request) => {
      let last: unknown;
      await defer(() => request as Observable<unknown>).forEach((value) => (last = value));
      return last as never;
    });
    orders = TestBed.inject(Orders);
  });
  afterEach(() => vi.useRealTimers());

  it.each<[string, ReplyEnvelope, string]>([
    ['carried out', accepted, '绑定成功'],
    ['refused', { status: 500, msg: '传感器已被绑定' }, '传感器已被绑定'],
    ['refused without a reason', { status: 500 }, '新增失败'],
    ['unanswered', unanswered, unanswered.msg!],
  ])('shows that an order was %s, and reloads the list', async (_, reply, message) => {
    const isDone = await orders.send(of(reply), { done: '绑定成功', refused: '新增失败', shownBy: ['ListPage'] });
    expect(isDone).toBe(reply === accepted);
    expect(toast.mock.calls).toEqual([[message]]);
    expect(TestBed.inject(RefreshService).isNeedRefresh('ListPage')).toBe(true);
  });

  /** Simulates a backend that saves a text after a delay, although the connection breaks earlier. */
  function backendThat({ saves, after = 0 }: { saves: boolean; after?: number }) {
    const stored: string[] = [];
    const send = (text: string) =>
      defer(() => {
        if (saves) setTimeout(() => stored.push(text), after);
        return timer(100).pipe(map(() => unanswered));
      });
    const answering = (text: string) => defer(() => of(accepted).pipe(map((reply) => (stored.push(text), reply))));
    const orderFor = (text: string): Order => ({ content: text, arrived: () => of(stored.includes(text)) });
    return { stored, send, answering, orderFor };
  }

  it.each([
    ['succeeds if the backend has executed it', { saves: true }, 'A', ['A'], 1000],
    ['is not sent again while the backend may still execute it', { saves: true, after: 25_000 }, 'A', ['A'], 30_000],
    ['is sent again after its timeout', { saves: false }, 'A', ['A'], orderTimeout + 5000],
    ['is not sent with changes before the first version has arrived', { saves: true, after: 25_000 }, 'B', ['A', 'B'], 30_000],
  ])('an order whose reply got lost %s', async (_, backend, text, expected, time) => {
    const { stored, send, answering, orderFor } = backendThat(backend);
    const isDone = vi.fn();
    void orders.send(send('A'), orderFor('A')).then(async (isFirstDone) => {
      isDone(isFirstDone || (await orders.send(answering(text), orderFor(text))));
    });
    await vi.advanceTimersByTimeAsync(time);
    expect(stored).toEqual(expected);
    expect(isDone).toHaveBeenCalledExactlyOnceWith(true);
  });

  it.each([
    ['may be repeated without harm', { isRepeatable: true }, 0, 2],
    ['can not be checked, if the user agrees', {}, 1, 2],
    ['can not be checked, unless the user declines', {}, 1, 1],
  ])('sends an order again that %s', async (_, order, questions, times) => {
    const request = vi.fn(() => of(unanswered));
    confirm.mockResolvedValue(times === 2);
    await orders.send(defer(request), order);
    await orders.send(defer(request), order);
    expect(confirm).toHaveBeenCalledTimes(questions);
    expect(request).toHaveBeenCalledTimes(times);
  });

  it.each([true, false])('stores when an order was sent only if there was a network: %s', async (connected) => {
    vi.spyOn(TestBed.inject(NetworkService), 'connected', 'get').mockReturnValue(connected);
    const noteSentAt = vi.fn(() => Promise.resolve());
    await orders.send(of(unanswered), { noteSentAt });
    expect(noteSentAt).toHaveBeenCalledTimes(connected ? 1 : 0);
  });

  it('sends nothing while the result of the previous order is unknown', async () => {
    const request = vi.fn(() => of(unanswered));
    const order = { arrived: () => of(Missing.because('系统维护中')) };
    await orders.send(defer(request), order);
    void orders.send(defer(request), order);
    await vi.advanceTimersByTimeAsync(orderTimeout + 5000);
    expect(request).toHaveBeenCalledOnce();
    expect(toast).toHaveBeenLastCalledWith('系统维护中');
  });
});
