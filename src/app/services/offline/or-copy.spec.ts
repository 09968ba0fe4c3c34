import { Subject } from 'rxjs';
import { Missing } from '@app/services/request/readers';
import { orCopy } from './or-copy';

describe('a copy on the phone', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function ask(copy?: string) {
    const request = new Subject<string>();
    const told: unknown[] = [];
    orCopy(request, () => Promise.resolve(copy)).subscribe({
      next: (value) => told.push(value),
      error: (failure) => told.push(failure),
    });
    return { request, told, wait: (time: number) => vi.advanceTimersByTimeAsync(time) };
  }

  it('is used if the backend does not respond or the request fails', async () => {
    const [silent, failing] = [ask('copy'), ask('copy')];
    failing.request.error('lost');
    await failing.wait(7999);
    expect([silent.told, failing.told]).toEqual([[], ['copy']]);
    await silent.wait(1);
    silent.request.next('late');
    expect(silent.told).toEqual(['copy']);
  });

  it('is not used if the backend rejects the request', async () => {
    const refused = ask('copy');
    const refusal = Missing.because('没有权限');
    refused.request.error(refusal);
    await refused.wait(8000);
    expect(refused.told).toEqual([refusal]);
  });

  it('does not end the request if it does not exist', async () => {
    const [slow, failing] = [ask(), ask()];
    await slow.wait(15_000);
    slow.request.next('answer');
    failing.request.error('lost');
    await slow.wait(0);
    expect([slow.told, failing.told]).toEqual([['answer'], ['lost']]);
  });
});
