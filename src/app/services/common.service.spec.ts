/*
 * Plays three visits to a screen against a simulated backend: the first has nothing cached, the
 * second fails to refresh, and the third receives a changed list. `enterScreen` collects what
 * `holds` emits, and `answer` completes the one open request.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CommonService } from './common.service';
import { SignedInState } from './session/signed-in-state';

describe('the permissions of a user', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    TestBed.inject(SignedInState).set('projectId', '3');
  });

  afterEach(() => vi.useRealTimers());

  it('are emitted at once the second time, and again only if they have changed', async () => {
    const commonService = TestBed.inject(CommonService);
    const answer = (codes?: string[]) => {
      const request = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('Permission'));
      if (codes) request.flush({ status: 200, object: codes });
      else request.error(new ProgressEvent('error'));
      vi.advanceTimersByTime(1000);
    };
    const enterScreen = () => {
      const results: boolean[] = [];
      commonService.holds('fault_edit').subscribe((may) => results.push(may));
      return results;
    };
    const first = enterScreen();
    expect(first).toEqual([]);
    answer(['fault_edit']);
    expect(first).toEqual([true]);

    const same = enterScreen();
    // Joins the request that `enterScreen` has just started; `expectOne` in `answer` would throw
    // on two. The expectation is attached before the failure, so the rejection finds a handler.
    const lost = expect(commonService.permission()).rejects.toBeDefined();
    expect(same).toEqual([true]);
    answer();
    expect(same).toEqual([true]);
    await lost;

    const [taken, newest] = [enterScreen(), commonService.permission()];
    // The cached list gave `true`; the new one lacks `fault_edit`, so `false` follows.
    answer(['other']);
    expect(taken).toEqual([true, false]);
    expect(await newest).toEqual(['other']);
  });
});
