/*
 * Runs `SessionService` with the real login, state and event services, and replaces the socket,
 * navigation and push services with fakes. The tests sign in with different options and then
 * compare three places: the state that `CommonService` exposes, the local storage, and the calls
 * that reached the fakes. Fake timers hold back the delayed push setup, so a test decides whether
 * it runs at all.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { JpushService } from './jpush.service';
import { SessionService } from './session.service';
import { SignedInState } from './signed-in-state';
import { SocketService } from './socket.service';

const user = { id: 7, loginName: 'wang', socketId: 's' };
const project = { id: 3, projectName: 'Tower', isNfcCheck: 1 };

describe('SessionService', () => {
  const socket = { register: vi.fn() };
  const navigation = { navigateRoot: vi.fn(() => Promise.resolve(true)) };
  let aliasOf: (number | undefined)[];
  let session: SessionService;
  let commonService: CommonService;

  beforeEach(() => {
    // Clears the recorded calls but keeps the implementations, so `navigateRoot` still returns a
    // promise that `signIn` can await.
    vi.clearAllMocks();
    vi.useFakeTimers();
    aliasOf = [];
    // Reads the user id at the moment of the call, not when the fake is created. This shows
    // whether push setup runs before or after the user data changes. Both push methods share it,
    // so `aliasOf` lists their calls in one order.
    const bind = () => Promise.resolve(void aliasOf.push(commonService.user.id));
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: SocketService, useValue: socket },
        { provide: NavController, useValue: navigation },
        { provide: JpushService, useValue: { setAlias: bind, notiftiSet: bind } },
      ],
    });
    session = TestBed.inject(SessionService);
    commonService = TestBed.inject(CommonService);
  });

  afterEach(() => vi.useRealTimers());

  it('logs in by password: sets the user, and opens the WebSocket', async () => {
    const refreshed = vi.fn();
    TestBed.inject(EventsService).subscribe('home:refresh', refreshed);
    const remember = { key: 'username', value: 'wang' } as const;
    // The refresh token comes under the key with the leading space, and must still end up as
    // `nextToken`. The project is present too, but `current: 'user'` leaves it unapplied, so
    // `projectId` stays empty.
    const result = { access_token: 't', ' refresh_token': 'r', user, project };
    await session.signIn(result, { current: 'user', liveChannel: true, remember });
    expect(commonService).toMatchObject({ token: 't', nextToken: 'r', user, projectId: '' });
    expect(localStorage.getItem('username')).toBe('wang');
    expect(socket.register).toHaveBeenCalledWith(user);
    expect(navigation.navigateRoot).toHaveBeenCalledWith('/', { replaceUrl: true });
    expect(refreshed).toHaveBeenCalledOnce();
    // `signIn` schedules the push setup one second ahead and does not wait for it, so the alias
    // appears only after the clock moves.
    vi.advanceTimersByTime(1000);
    expect(aliasOf).toEqual([7]);
  });

  it('logs in by SMS code: sets the project, and opens no WebSocket', async () => {
    const remember = { key: 'signupName', value: '13800000000' } as const;
    // With `current: 'project'`, `setUser` is not called; the user reaches the state through
    // `loginSetStorage` alone.
    await session.signIn({ access_token: 't', user, project }, { current: 'project', liveChannel: false, remember });
    expect(commonService).toMatchObject({ projectId: 3, projectName: 'Tower', isNfcCheck: 1 });
    // `expectOne` throws unless exactly one request matches, so this line is an assertion although
    // it has no `expect`.
    TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/updateUserProject'));
    expect(socket.register).not.toHaveBeenCalled();
  });

  it('logs out: deletes the login data, and stops push notifications', async () => {
    const remember = { key: 'username', value: 'wang' } as const;
    await session.signIn(
      { access_token: 't', refresh_token: 'r', user, project },
      { current: 'project', liveChannel: true, remember },
    );
    // Signing in does not write `noPhoto`, so it is set by hand to prove that logging out removes
    // it as well.
    TestBed.inject(SignedInState).set('noPhoto', '0');
    await session.signOut();
    const nobody = { token: null, nextToken: null, user: {}, projectId: '', projectName: '', isNfcCheck: 0, noPermission: true };
    expect(commonService).toMatchObject(nobody);
    // These are the entries of `stateKeys`, written out so that dropping one there makes the test
    // fail.
    for (const key of ['token', 'refresh_token', 'user', 'projectId', 'projectName', 'isNfcCheck', 'noPhoto'])
      expect(localStorage.getItem(key)).toBeNull();
    // The clock has not moved since `signIn`, so its delayed push setup has not run. The single
    // entry comes from `forget`, and `undefined` proves that the user was cleared first; with the
    // old id, `setAlias` would turn push on again.
    expect(aliasOf).toEqual([undefined]);
    expect(navigation.navigateRoot).toHaveBeenLastCalledWith('/login');
  });
});
