/*
 * Steers `orCopy` with a fake clock and a hand-driven `Subject`, so that each test decides when
 * the request answers, fails or stays silent.
 */
import { Subject } from 'rxjs';
import { Missing } from '@app/services/request/readers';
import { orCopy } from './or-copy';

describe('a copy on the phone', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // Values and errors go into the same `emitted` list, so one comparison covers both. Without an
  // argument, `readCopy` resolves to undefined, which means that there is no copy.
  function ask(copy?: string) {
    const request = new Subject<string>();
    const emitted: unknown[] = [];
    orCopy(request, () => Promise.resolve(copy)).subscribe({
      next: (value) => emitted.push(value),
      error: (failure) => emitted.push(failure),
    });
    return { request, emitted, wait: (time: number) => vi.advanceTimersByTimeAsync(time) };
  }

  it('is used if the backend does not respond or the request fails', async () => {
    const [silent, failing] = [ask('copy'), ask('copy')];
    failing.request.error('lost');
    await failing.wait(7999);
    expect([silent.emitted, failing.emitted]).toEqual([[], ['copy']]);
    // The clock is shared, so this ms completes the default patience of 8000. `take(1)` then ends
    // the stream, and the late answer is dropped.
    await silent.wait(1);
    silent.request.next('late');
    expect(silent.emitted).toEqual(['copy']);
  });

  it('is not used if the backend rejects the request', async () => {
    const refused = ask('copy');
    const refusal = Missing.because('没有权限');
    refused.request.error(refusal);
    await refused.wait(8000);
    expect(refused.emitted).toEqual([refusal]);
  });

  it('does not end the request if it does not exist', async () => {
    const [slow, failing] = [ask(), ask()];
    await slow.wait(15_000);
    slow.request.next('answer');
    failing.request.error('lost');
    await slow.wait(0);
    expect([slow.emitted, failing.emitted]).toEqual([['answer'], ['lost']]);
  });
});
