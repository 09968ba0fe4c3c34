/*
 * Sends navigations through the guard with fake timers and replaced navigation, status bar and
 * backend, and checks which are admitted and which redirected. A test that needs another guide
 * sets `guides` before it first calls `activate`, because the guard requests the guide as soon as
 * it is created. Further calls in a test reach the same guard, so they stand for later navigations
 * in one run of the app.
 */
import { TestBed } from '@angular/core/testing';
import type { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { NEVER, Observable, of, throwError } from 'rxjs';
import { AuthGuard } from './auth.guard';
import { StatusBarService } from './platform/status-bar';
import { AppInfo } from './services/app-info';
import { SignedInState } from './services/session/signed-in-state';
import { UserService } from './services/user.service';

/**
 * The guard keeps pieces that begin with http in upper or lower case, so the second address must
 * survive and the quoted `x` must not.
 */
const content = '<img src="http://a.example/1.png"><img class="x" src="HTTPS://a.example/2.png">';

describe('AuthGuard', () => {
  const navigation = { navigateRoot: vi.fn() };
  const statusBar = { overlay: vi.fn() };
  let guides: Observable<AppInfo[]>;

  beforeEach(() => {
    // The tests share the two mocks, so calls from the previous test must be forgotten.
    vi.clearAllMocks();
    vi.useFakeTimers();
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    guides = of([{}]);
    TestBed.configureTestingModule({
      providers: [
        { provide: NavController, useValue: navigation },
        { provide: StatusBarService, useValue: statusBar },
        { provide: UserService, useValue: { getAppInfo: () => guides } },
      ],
    });
  });

  afterEach(() => vi.useRealTimers());

  async function activate(url = '/tabs/tab1') {
    const admitted = TestBed.inject(AuthGuard).canActivate({} as ActivatedRouteSnapshot, { url } as RouterStateSnapshot);
    // As long as the guard's longest wait, so that even a guide that never arrives has timed out.
    await vi.advanceTimersByTimeAsync(1000);
    return admitted;
  }

  it('shows each guide once, then admits a logged-in user', async () => {
    TestBed.inject(SignedInState).set('token', 't');
    guides = of([{ content, appVersion: 9 }]);
    expect(await activate()).toBe(false);
    const imgSrcs = ['http://a.example/1.png', 'HTTPS://a.example/2.png'];
    expect(navigation.navigateRoot.mock.calls).toEqual([[['/slider', { imgSrcs }]]]);
    expect(await activate()).toBe(true);
  });

  it('loads a new guide at the next navigation to the tabs, and shows it at the one after that', async () => {
    TestBed.inject(SignedInState).set('token', 't');
    guides = of([{ content, appVersion: 9 }]);
    await activate();
    guides = of([{ content, appVersion: 10 }]);
    // The new request is started but not awaited, so version 9 is still compared with the stored
    // 9. Version 10 arrives only after that.
    expect(await activate()).toBe(true);
    expect(await activate()).toBe(false);
    expect(localStorage.getItem('guide')).toBe('10');
  });

  it('does not wait for the guide when the user returns to the tabs', async () => {
    TestBed.inject(SignedInState).set('token', 't');
    guides = NEVER;
    await activate();
    const admitted = vi.fn();
    void TestBed.inject(AuthGuard).canActivate().then(admitted);
    // No time passes here, so a guard that waited for the timeout would not have answered yet.
    await vi.advanceTimersByTimeAsync(0);
    expect(admitted).toHaveBeenCalledWith(true);
  });

  // The first two end in the guard's catch, an empty list leaves the guide undefined, and `{}` has
  // no content. Each time, the guard returns before it stores a version.
  it.each([
    ['late', NEVER],
    ['failed', throwError(() => new Error('offline'))],
    ['empty', of([])],
    ['refused', of([{}])],
  ])('continues without a guide if the response is %s', async (_name, answer) => {
    guides = answer;
    expect(await activate()).toBe(false);
    expect(navigation.navigateRoot.mock.calls).toEqual([['/login']]);
    expect(localStorage.getItem('guide')).toBeNull();
    TestBed.inject(SignedInState).set('token', 't');
    expect(await activate()).toBe(true);
  });

  // The guard's pattern `tab[1245]` leaves out tab3.
  it('draws the four tabs under the status bar', async () => {
    TestBed.inject(SignedInState).set('token', 't');
    await activate('/tabs/tab3');
    expect(statusBar.overlay).not.toHaveBeenCalled();
    await activate('/tabs/tab5');
    expect(statusBar.overlay).toHaveBeenCalledWith(true);
  });
});
