/*
 * Checks when `Orders.send` sends a request, holds it back, asks the user, or reports an earlier
 * attempt as done. An `Unanswered` reply simulates a lost response, and most tests send again
 * after one, so that the next attempt has to deal with the order left in `lost`. The attempts meet
 * there because no test sets `record`, so they share the URL of the screen as their key. Dialogs
 * and the loading indicator are stubs, and simulated time makes waiting for `orderTimeout` cheap.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable, defer, of, timer } from 'rxjs';
import { map } from 'rxjs/operators';
import { NetworkService } from '@app/platform/network';
import { BasePageService } from './base-page.service';
import { Order, Orders } from './orders';
import { RefreshService } from './refresh.service';
import { orderTimeout } from './request/http-options';
import { Missing, Unanswered } from './request/readers';
import { ReplyEnvelope } from './request/reply-envelope';
import { SignedInState } from './session/signed-in-state';
import { ReviewStatus } from './task';
import { TaskService } from './task.service';

/**
 * The first test compares replies with this object by identity, so a copy with the same status
 * would not count as accepted there.
 */
const accepted = { status: 200 };

describe('Orders', () => {
  const toast = vi.fn();
  const confirm = vi.fn<() => Promise<boolean>>();
  let orders: Orders;

  /** Ends the session, and starts one of another user. */
  function signIn(id: number) {
    const state = TestBed.inject(SignedInState);
    state.clear('token');
    state.set('user', `{"id":${id}}`);
    state.set('token', 'T');
  }

  beforeEach(() => {
    // Replaces `Date` too, so that `Date.now()` in the replies moves on together with the timers.
    vi.useFakeTimers();
    // Also drops the answer that the test before gave to `confirm`. Without a new one it returns
    // undefined, which `send` treats as declining.
    vi.resetAllMocks();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    const basePageService = TestBed.inject(BasePageService);
    vi.spyOn(basePageService, 'toast').mockImplementation(({ message } = {}) => Promise.resolve(toast(message)));
    vi.spyOn(basePageService, 'confirm').mockImplementation(confirm);
    // Shows no indicator but still waits for the request. `defer` takes a promise as well as an
    // observable, and an error still rejects, as it must when the session has ended.
    vi.spyOn(basePageService, 'whileLoading').mockImplementation(async (request) => {
      let last: unknown;
      await defer(() => request as Observable<unknown>).forEach((value) => (last = value));
      return last as never;
    });
    // A new instance for each test, so `lost` starts empty.
    orders = TestBed.inject(Orders);
  });
  afterEach(() => vi.useRealTimers());

  it.each<[string, ReplyEnvelope, string]>([
    ['carried out', accepted, '绑定成功'],
    ['refused', { status: 500, msg: '传感器已被绑定' }, '传感器已被绑定'],
    ['refused without a reason', { status: 500 }, '新增失败'],
    ['unanswered', new Unanswered(0), '连接错误，请稍后重试'],
  ])('shows that an order was %s, and reloads the list', async (_, reply, message) => {
    const isDone = await orders.send(of(reply), { done: '绑定成功', refused: '新增失败', shownBy: ['TaskListPage'] });
    expect(isDone).toBe(reply === accepted);
    expect(toast.mock.calls).toEqual([[message]]);
    expect(TestBed.inject(RefreshService).isNeedRefresh('TaskListPage')).toBe(true);
  });

  /** Simulates a backend that saves a text after a delay, although the connection breaks earlier. */
  function backendThat({ saves, after = 0 }: { saves: boolean; after?: number }) {
    const stored: string[] = [];
    const send = (text: string) =>
      defer(() => {
        // The save has its own timer, independent of the reply. With `after` at 25_000, the sender
        // sees a lost response at 100 ms, and the text is stored almost 25 s later.
        if (saves) setTimeout(() => stored.push(text), after);
        return timer(100).pipe(map(() => new Unanswered(Date.now())));
      });
    const answering = (text: string) => defer(() => of(accepted).pipe(map((reply) => (stored.push(text), reply))));
    // `arrived` looks into `stored` at the moment of each call, so a repeated check can change
    // from false to true.
    const orderFor = (text: string): Order => ({ content: text, isUpdate: true, arrived: () => of(stored.includes(text)) });
    return { stored, send, answering, orderFor };
  }

  // In the second row, the check at 100 ms finds nothing, so the next attempt polls until 'A' is
  // stored at 25 s, and succeeds without being sent. In the third, nothing gets stored, so the
  // order is released only when the first has expired. 'B' is a different update: it needs no
  // question, but has to wait for 'A'.
  it.each([
    ['succeeds if the backend has executed it', { saves: true }, 'A', ['A'], 1000],
    ['is not sent again while the backend may still execute it', { saves: true, after: 25_000 }, 'A', ['A'], 30_000],
    ['is sent again after its timeout', { saves: false }, 'A', ['A'], orderTimeout + 5000],
    ['is not sent with changes before the first version has arrived', { saves: true, after: 25_000 }, 'B', ['A', 'B'], 30_000],
  ])('an order whose reply got lost %s', async (_, backend, text, expected, time) => {
    const { stored, send, answering, orderFor } = backendThat(backend);
    const isDone = vi.fn();
    // Not awaited, because the promise settles only while the timers below advance. The second
    // order is sent only if the first was not reported as done.
    void orders.send(send('A'), orderFor('A')).then(async (isFirstDone) => {
      isDone(isFirstDone || (await orders.send(answering(text), orderFor(text))));
    });
    await vi.advanceTimersByTimeAsync(time);
    expect(stored).toEqual(expected);
    expect(isDone).toHaveBeenCalledExactlyOnceWith(true);
  });

  // The second request stores 'A' at once, so a plain check would release 'B' although the first
  // request still saves 'A' at 25 s, on top of it. The lost order therefore outlives the success
  // of the second one, and its check counts as false until it has expired.
  it('an update is not sent while an older version may still arrive, even after that was sent again', async () => {
    const { stored, send, answering, orderFor } = backendThat({ saves: true, after: 25_000 });
    const repeatable = (text: string): Order => ({ ...orderFor(text), isRepeatable: true });
    const sendAll = async () => {
      await orders.send(send('A'), repeatable('A'));
      await orders.send(answering('A'), repeatable('A'));
      await orders.send(answering('B'), repeatable('B'));
    };
    void sendAll();
    await vi.advanceTimersByTimeAsync(orderTimeout + 5000);
    expect(stored).toEqual(['A', 'A', 'B']);
  });

  // The numbers are the expected questions and requests. None of these orders has `arrived`, so
  // only `isRepeatable` or the user can permit the second request.
  it.each([
    ['may be repeated without harm', { isRepeatable: true }, 0, 2],
    ['can not be checked, if the user agrees', {}, 1, 2],
    ['can not be checked, unless the user declines', {}, 1, 1],
  ])('sends an order again that %s', async (_, order, questions, times) => {
    // `defer` calls this on subscription, so its calls count the requests really sent, not the
    // calls of `send`.
    const request = vi.fn(() => of(new Unanswered(Date.now())));
    confirm.mockResolvedValue(times === 2);
    await orders.send(defer(request), order);
    await orders.send(defer(request), order);
    expect(confirm).toHaveBeenCalledTimes(questions);
    expect(request).toHaveBeenCalledTimes(times);
  });

  it('adds a changed version of an order that was executed only if the user agrees', async () => {
    const request = vi.fn(() => of(new Unanswered(Date.now())));
    // The check right after the lost reply finds nothing, and the one before the next attempt
    // finds the order executed.
    const orderFor = (content: string) => ({ content, arrived: vi.fn(() => of(true)).mockReturnValueOnce(of(false)) });
    await orders.send(defer(request), orderFor('A'));
    await orders.send(defer(request), orderFor('B'));
    expect(confirm).toHaveBeenCalledExactlyOnceWith({ message: '上次提交已经成功。仍要再次提交吗？' });
    expect(request).toHaveBeenCalledOnce();
  });

  it('does not mistake the result of the previous order for that of a changed version', async () => {
    confirm.mockResolvedValue(true);
    let hasMoved = false;
    const orderFor = (content: string) => ({ content, isRepeatable: true, arrived: () => of(hasMoved) });
    expect(await orders.send(of(new Unanswered(Date.now())), orderFor('A'))).toBe(false);
    // From here on the check is true because of 'A', before 'B' is sent. It proves nothing about
    // 'B', so `send` must drop it, also for the repetition that gets status 500.
    hasMoved = true;
    for (const reply of [new Unanswered(Date.now()), { status: 500 }]) {
      expect(await orders.send(of(reply), orderFor('B'))).toBe(false);
    }
  });

  it('shows a success when the backend rejects an order that it has executed before', async () => {
    const order = { isRepeatable: true, done: '解绑成功', arrived: vi.fn(() => of(true)).mockReturnValueOnce(of(false)) };
    expect(await orders.send(of(new Unanswered(Date.now())), order)).toBe(false);
    expect(await orders.send(of({ status: 500, msg: '设备已解绑' }), order)).toBe(true);
    expect(toast).toHaveBeenLastCalledWith('解绑成功');
    // The success has removed the lost order, so the same rejection now counts as a real one, and
    // `arrived` is not asked.
    expect(await orders.send(of({ status: 500, msg: '设备已解绑' }), order)).toBe(false);
  });

  it('does not mistake a lost order for an earlier one on the same screen that was executed', async () => {
    const lost = () => of(new Unanswered(Date.now()));
    const orderFor = (isDone: boolean) => ({
      isRepeatable: true,
      arrived: vi.fn(() => of(isDone)).mockReturnValueOnce(of(false)),
    });
    await orders.send(lost(), orderFor(true));
    // By now the check of the first order would answer true. The second has to be judged by its
    // own check, which stays false.
    expect(await orders.send(lost(), orderFor(false))).toBe(false);
  });

  it.each([
    ['not sent if a colleague has logged in', () => signIn(6), 0],
    ['sent if the access token was renewed', () => TestBed.inject(SignedInState).set('token', 'T2'), 1],
  ])('an order that waits for the result of an earlier one is %s', async (_, change, times) => {
    signIn(5);
    const arrived = vi.fn(() => of(false));
    const [first, second] = [of(new Unanswered(Date.now())), vi.fn(() => of(accepted))];
    await orders.send(first, { content: 'A', arrived });
    // The rejection is expected if the session has ended. It is caught here, before the timers
    // advance, so that it is not reported as unhandled.
    const sending = orders.send(defer(second), { content: 'B', arrived, done: '审核通过' }).catch(() => undefined);
    await vi.advanceTimersByTimeAsync(5000);
    change();
    // Forgets the checks and the toast from before the change, so that the expectations cover only
    // what follows it.
    arrived.mockClear();
    toast.mockClear();
    await vi.advanceTimersByTimeAsync(orderTimeout);
    await sending;
    expect([second, toast].map(({ mock }) => mock.calls.length)).toEqual([times, times]);
    expect(arrived.mock.calls.length > 0).toBe(times > 0);
  });

  // Neither order sets `content`, so the body of the request is compared. Equal bodies would be
  // sent again without a question, because the order is repeatable: the question shows that the
  // bodies were told apart.
  it('tells two orders apart by the bodies of their requests', async () => {
    vi.spyOn(TestBed.inject(NetworkService), 'connected', 'get').mockReturnValue(true);
    const http = TestBed.inject(HttpTestingController);
    const review = (reviewOpinion: string) =>
      orders.send(TestBed.inject(TaskService).reviewTask({ reviewStatus: ReviewStatus.Passed, taskIds: [1], reviewOpinion }), {
        isRepeatable: true,
        arrived: vi.fn(() => of(true)).mockReturnValueOnce(of(false)),
      });
    const first = review('A');
    // Lets pending promises run, so that the request has been issued before `expectOne` looks for
    // it.
    await vi.advanceTimersByTimeAsync(0);
    http.expectOne(() => true).error(new ProgressEvent('error'));
    await first;
    void review('B');
    await vi.advanceTimersByTimeAsync(0);
    expect(confirm).toHaveBeenCalledExactlyOnceWith({ message: '上次提交已经成功。仍要再次提交吗？' });
  });

  it('sends nothing while the result of the previous order is unknown', async () => {
    const request = vi.fn(() => of(new Unanswered(Date.now())));
    // The check itself fails, which is neither a yes nor a no. The second attempt then ends with
    // the reason as its toast, without asking the user.
    const order = { arrived: () => of(Missing.because('系统维护中')) };
    await orders.send(defer(request), order);
    void orders.send(defer(request), order);
    await vi.advanceTimersByTimeAsync(orderTimeout + 5000);
    expect(request).toHaveBeenCalledOnce();
    expect(toast).toHaveBeenLastCalledWith('系统维护中');
  });
});
