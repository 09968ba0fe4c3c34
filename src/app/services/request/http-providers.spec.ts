/*
 * Runs requests through the real interceptors of `httpProviders` against a testing backend, to
 * check what goes over the wire. The first group covers the encoding of bodies and queries and who
 * gets the token. The second follows a refused request through the renewal of the token to its
 * repetition. The last tests cover the time limit and a change of session. Fake timers drive the
 * pauses, so a repeated request appears only after the test has advanced the clock.
 */
import { HttpClient, HttpContext, HttpErrorResponse, HttpEventType, HttpParams } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable } from 'rxjs';
import { environment } from '../../../environments/environment';
import { SignedInState } from '@app/services/session/signed-in-state';
import { LoginService } from '@app/services/session/login.service';
import { UserService } from '@app/services/user.service';
import { formHttpOptions, sentOnce, uploadHttpOptions } from './http-options';
import { httpProviders } from './http-providers';

const tasks = `${environment.baseUrl4}/task/findMyTaskList/5`;
/**
 * Compared with `request.url`, this finds a renewal whatever token is in its query.
 */
const renewal = `${environment.baseUrl1}/accessRefresh`;
/**
 * Without a body, this refusal also leads to a renewal; with a body, the status inside it decides.
 */
const refusal = { status: 500, statusText: 'Refused' };
const unauthorized = { status: 401, statusText: 'Unauthorized' };

describe('request wire', () => {
  const navigation = { navigateRoot: vi.fn() };
  let http: HttpClient;
  let backend: HttpTestingController;
  let state: SignedInState;

  beforeEach(() => {
    // Must come before the first request, so that its timers are created on the fake clock.
    vi.useFakeTimers();
    navigation.navigateRoot.mockClear();
    TestBed.configureTestingModule({
      providers: [httpProviders, provideHttpClientTesting(), { provide: NavController, useValue: navigation }],
    });
    http = TestBed.inject(HttpClient);
    backend = TestBed.inject(HttpTestingController);
    state = TestBed.inject(SignedInState);
    // The slash and the plus sign show whether the token stays unencoded in the query.
    state.set('token', 't/1+');
    state.set('refresh_token', 'r1');
  });

  afterEach(() => vi.useRealTimers());

  // Compares the address without its query, so the same call finds a request before and after its
  // token has changed. It fails unless exactly one is open, and takes it from the backend's list.
  const sent = (url: string): TestRequest => backend.expectOne((request) => request.url === url);
  // Sends a POST and returns an object that is filled in later. If both fields stay undefined, the
  // caller has got neither a reply nor an error.
  const post = (url = tasks, body: object = {}) => {
    const outcome = { reply: undefined as unknown, failure: undefined as HttpErrorResponse | undefined };
    http.post(url, body, formHttpOptions).subscribe({
      next: (reply) => (outcome.reply = reply),
      error: (failure: HttpErrorResponse) => (outcome.failure = failure),
    });
    return outcome;
  };

  describe('encoding', () => {
    it('sends a POST as the form field json, and its own query before the token', () => {
      // JSON drops `none` but keeps `a` as null, so only `a` appears in the expected text.
      const body = { b: "火 -_.!~*'()&=+", a: null, none: undefined };
      http.post(tasks, body, { ...formHttpOptions, params: new HttpParams().set('x', 'a b@:$,;+=?/&') }).subscribe();
      const { request } = sent(tasks);
      expect(request.serializeBody()).toBe("json=%7B%22b%22%3A%22%E7%81%AB%20-_.!~*'()%26%3D%2B%22%2C%22a%22%3Anull%7D");
      // The space and `&` are encoded, the other special characters are not. An unencoded `&`
      // would start a new parameter.
      expect(request.urlWithParams).toBe(`${tasks}?x=a%20b@:$,;+=?/%26&access_token=t/1+`);
      expect(request.headers.get('Content-Type')).toBe('application/x-www-form-urlencoded');
    });

    // The number 15 arrives as the text "15", because `HttpParams` holds strings. An empty query
    // is still sent, as `{}`.
    it.each([
      [{ id: 15 }, '%7B%22id%22:%2215%22%7D'],
      [{}, '%7B%7D'],
    ])('sends the query of a GET as one parameter: %j', (params, json) => {
      http.get(tasks, { params }).subscribe();
      expect(sent(tasks).request.urlWithParams).toBe(`${tasks}?json=${json}&access_token=t/1+`);
    });

    it('leaves uploads and other methods as they are', () => {
      const form = new FormData();
      http.post(tasks, form, uploadHttpOptions).subscribe();
      // The body is the same form, and no token is added to the address.
      expect(sent(tasks).request).toMatchObject({ body: form, urlWithParams: tasks });
      http.jsonp('https://weather.example/now', 'callback').subscribe();
      expect(backend.expectOne(({ method }) => method === 'JSONP').request.urlWithParams).not.toContain('json=');
    });

    it('sends the token only to the configured backends', () => {
      // The second address begins with the text of a configured backend but belongs to another
      // host, so comparing only the beginning would give it the token.
      for (const url of ['https://elsewhere.example/a', `${environment.baseUrl1}.elsewhere.example/a`, '/mt/label/1']) {
        http.get(url).subscribe();
        expect(sent(url).request.urlWithParams).toBe(`${url}?json=%7B%7D`);
      }
      // Without a token the parameter is left out, not sent empty.
      state.clear('token');
      post();
      expect(sent(tasks).request.urlWithParams).toBe(tasks);
    });
  });

  describe('renewal', () => {
    // The number is how many renewals are expected. A broken connection, or a body without a
    // status, says nothing about the token, so the request is repeated with the old one. An
    // accepted reply can still carry a refusal in its body.
    it.each([
      ['a broken connection', (request: TestRequest) => request.error(new ProgressEvent('error')), 0],
      ['a body without status', (request: TestRequest) => request.flush({ msg: 'no' }, refusal), 0],
      ['status 603', (request: TestRequest) => request.flush({ status: 603 }, refusal), 1],
      ['status "606"', (request: TestRequest) => request.flush({ status: '606' }, refusal), 1],
      ['an empty body', (request: TestRequest) => request.flush(null, refusal), 1],
      ['HTTP status 401', (request: TestRequest) => request.flush({ msg: 'no' }, unauthorized), 1],
      ['an accepted reply with status 603', (request: TestRequest) => request.flush({ status: 603 }), 1],
    ])('sends a request once more after %s', (_name, fail, renewals) => {
      const outcome = post(tasks, { pageIndex: 1 });
      const first = sent(tasks);
      fail(first);
      // A string is compared with the whole address including the query, so this also checks that
      // the renewal carries the old token.
      const asked = backend.match(renewal + '?access_token=t/1+');
      expect(asked).toHaveLength(renewals);
      asked.forEach((request) => {
        expect(request.request.body).toBe('json=%7B%22accessToRefresh%22%3A%22r1%22%7D');
        request.flush({ status: 200, object: { access_token: 't2' } });
      });
      // The request is repeated after exactly 1000 ms: nothing is open at 999 ms, and one request
      // is at 1000 ms.
      vi.advanceTimersByTime(999);
      backend.expectNone(() => true);
      vi.advanceTimersByTime(1);
      const second = sent(tasks);
      // Equal bodies show that the repeated request was not encoded a second time.
      expect(second.request.body).toBe(first.request.body);
      expect(second.request.params.get('access_token')).toBe(renewals ? 't2' : 't/1+');
      second.flush({ status: 200 });
      expect(outcome.reply).toEqual({ status: 200 });
    });

    // The numbers are the expected renewals and repetitions. An error without a body renews the
    // token but does not prove that the token was refused. The backend may have executed the
    // order, so it is not sent again.
    it.each([
      ['a broken connection', (request: TestRequest) => request.error(new ProgressEvent('error')), 0, 0],
      ['an error without a body', (request: TestRequest) => request.flush(null, refusal), 1, 0],
      ['status 600', (request: TestRequest) => request.flush({ status: 600 }, refusal), 1, 1],
      ['an empty 401', (request: TestRequest) => request.flush(null, unauthorized), 1, 1],
      ['an accepted reply with status "606"', (request: TestRequest) => request.flush({ status: '606' }), 1, 1],
    ])('repeats what must be sent once only if its token was refused: after %s', (_name, fail, renewals, repeated) => {
      const failed = vi.fn();
      http.post(tasks, {}, { context: new HttpContext().set(sentOnce, true) }).subscribe({ error: failed });
      fail(sent(tasks));
      const asked = backend.match(renewal + '?access_token=t/1+');
      expect(asked).toHaveLength(renewals);
      asked.forEach((request) => request.flush({ status: 200, object: { access_token: 't2' } }));
      vi.advanceTimersByTime(1000);
      expect(backend.match(({ url }) => url === tasks)).toHaveLength(repeated);
      // A repeated request is still open here, so its caller has no error yet; otherwise the
      // caller gets exactly one.
      expect(failed).toHaveBeenCalledTimes(1 - repeated);
    });

    it('returns a second failure without its body', () => {
      const outcome = post();
      // Both rounds renew the token, but only the first leads to a repetition. The second failure
      // goes to the caller.
      for (let attempt = 0; attempt < 2; attempt++) {
        sent(tasks).flush({ status: 603 }, refusal);
        sent(renewal).flush({ status: 200, object: { access_token: `t${attempt}` } });
        vi.advanceTimersByTime(1000);
      }
      expect(outcome.failure).toBeInstanceOf(HttpErrorResponse);
      // The HTTP status is kept while the body with status 603 is removed.
      expect(outcome.failure).toMatchObject({ status: 500, error: null });
      backend.expectNone(() => true);
    });

    it('renews once for all requests with the old token, even if the clock changes', () => {
      // All three leave with the old token before the first of them is refused.
      for (const number of [1, 2, 3]) post(`${tasks}${number}`);
      sent(`${tasks}1`).flush({ status: 603 }, refusal);
      // Sets the clock far back while the renewal is open. Sharing the renewal must not depend on
      // the time of day.
      vi.setSystemTime(0);
      vi.advanceTimersByTime(500);
      // Refused while the renewal is still open, so it has to wait for the same one. A second
      // renewal would make the next line fail.
      sent(`${tasks}2`).flush({ status: 603 }, refusal);
      sent(renewal).flush({ status: 200, object: { access_token: 't2' } });
      // Refused after the renewal, but it was sent with the old token, so the new one is used
      // without asking again.
      sent(`${tasks}3`).flush({ status: 603 }, refusal);
      vi.advanceTimersByTime(1000);
      for (const number of [1, 2, 3]) expect(sent(`${tasks}${number}`).request.params.get('access_token')).toBe('t2');
      post(`${tasks}4`);
      // This request was sent with `t2`, the current token, so its refusal does call for another
      // renewal.
      sent(`${tasks}4`).flush({ status: 603 }, refusal);
      sent(renewal);
    });

    it('does not renew for a URL that got no token', () => {
      http.get('/mt/label/1').subscribe({ error: () => undefined });
      // An empty error body would start a renewal if the address had been given a token.
      sent('/mt/label/1').flush(null, { status: 404, statusText: 'Not found' });
      backend.expectNone(() => true);
    });

    it('renews the token inside an upload too', () => {
      const form = new FormData();
      // An upload carries its token as a form field, which the encoding leaves alone.
      form.append('access_token', 't/1+');
      http.post(tasks, form, uploadHttpOptions).subscribe();
      sent(tasks).flush({ status: 603 }, refusal);
      sent(renewal).flush({ status: 200, object: { access_token: 't2' } });
      vi.advanceTimersByTime(1000);
      // `getAll` shows that the old value was replaced; appending the new one would give two
      // values.
      expect((sent(tasks).request.body as FormData).getAll('access_token')).toEqual(['t2']);
    });

    // In these cases the renewal itself is refused, or its reply holds no token. The user has to
    // sign in again, and the waiting caller gets neither a reply nor an error.
    it.each([
      ['without a token', { status: 200 }, undefined],
      ['with status 600', { status: 600 }, refusal],
      ['with an empty 401', null, unauthorized],
      ['with an empty 403', null, { status: 403, statusText: 'Forbidden' }],
    ])('shows the login screen after a response to the renewal %s', (_name, body, options) => {
      const outcome = post();
      sent(tasks).flush({ status: 603 }, refusal);
      sent(renewal).flush(body, options);
      expect(navigation.navigateRoot).toHaveBeenCalledWith('/login', { replaceUrl: true });
      vi.advanceTimersByTime(5000);
      backend.expectNone(() => true);
      expect(outcome).toEqual({ reply: undefined, failure: undefined });
    });

    it('returns a failed renewal to the caller at once', () => {
      const outcome = post();
      sent(tasks).flush({ status: 603 }, refusal);
      // A 502 does not mean that the session is invalid, so the user stays on the screen. The
      // caller gets this error before the clock moves.
      sent(renewal).flush(null, { status: 502, statusText: 'Bad gateway' });
      expect(outcome.failure?.status).toBe(502);
      vi.advanceTimersByTime(5000);
      backend.expectNone(() => true);
      expect(navigation.navigateRoot).not.toHaveBeenCalled();
    });

    it('neither signs in again nor renews once the user has signed out', () => {
      post();
      sent(tasks).flush({ status: 603 }, refusal);
      // The user signs out while the renewal is open. Storing its token afterwards would sign the
      // user in again.
      state.clear('token');
      sent(renewal).flush({ status: 200, object: { access_token: 't2' } });
      expect(state.token).toBeNull();
      // Sent without a token, so status 603 leaves nothing to renew.
      post(`${tasks}1`);
      sent(`${tasks}1`).flush({ status: 603 }, refusal);
      backend.expectNone(() => true);
    });

    // Repeating these could open a second session or send a second message to the phone.
    it.each<[path: string, ask: () => Observable<object>]>([
      ['/login', () => TestBed.inject(LoginService).login({ loginName: 'wang', password: 'p', loginType: 1 })],
      ['/user/modifyUserSendCaptcha', () => TestBed.inject(UserService).sendCaptcha('13800000000')],
    ])('never repeats the request for a session or an SMS code: %s', (path, ask) => {
      state.clear('token');
      const failed = vi.fn();
      ask().subscribe(failed);
      sent(environment.baseUrl1 + path).flush(null, unauthorized);
      // `failed` is the handler for values, not for errors: the services turn the failure into an
      // empty object.
      expect(failed).toHaveBeenCalledWith({});
      vi.advanceTimersByTime(5000);
      backend.expectNone(() => true);
    });
  });

  it('cancels a request without progress, but not a slow one', () => {
    const outcome = post();
    const { request } = sent(tasks);
    // Without this flag `HttpClient` reports no progress, and a slow upload could not be told from
    // a dead one.
    expect(request.reportProgress).toBe(true);
    // This is the whole time limit without any progress. The caller gets status 0, and the request
    // is not repeated in the following minute.
    vi.advanceTimersByTime(20_000);
    expect(outcome.failure?.status).toBe(0);
    vi.advanceTimersByTime(60_000);
    backend.expectNone(() => true);

    const slow = post();
    const upload = sent(tasks);
    // Four steps of 15 s make 60 s, three times the limit, but each event restarts it after 15 of
    // 20 s.
    for (let part = 1; part < 5; part++) {
      vi.advanceTimersByTime(15_000);
      upload.event({ type: HttpEventType.UploadProgress, loaded: part });
    }
    upload.flush({ status: 200 });
    expect(slow.reply).toEqual({ status: 200 });
  });

  it('drops the responses of an earlier session, and removes the token from errors', () => {
    const [accepted, refused, next] = [post(), post(`${tasks}1`), post(`${tasks}2`)];
    // This request fails twice within the session, so its error reaches the caller. The other two
    // are still open when the session ends.
    sent(`${tasks}2`).flush({ status: 500 }, refusal);
    vi.advanceTimersByTime(1000);
    sent(`${tasks}2`).flush({ status: 500 }, refusal);
    expect(next.failure).toBeDefined();
    state.clear('token');
    // A new token alone must not make the open requests valid again: they belong to the session
    // before it.
    state.set('token', 'of the next user');
    sent(tasks).flush({ status: 200 });
    sent(`${tasks}1`).flush({ status: 603 }, refusal);
    vi.advanceTimersByTime(1000);
    backend.expectNone(() => true);
    // Neither the accepted reply nor the refusal is delivered, and the refusal starts no renewal
    // for the new user.
    expect([accepted, refused]).toEqual(Array(2).fill({ reply: undefined, failure: undefined }));

    let failure: HttpErrorResponse | undefined;
    // Makes the failure arrive at once, since a request with this mark is not repeated after
    // status 500.
    const context = new HttpContext().set(sentOnce, true);
    http.post(tasks, {}, { context }).subscribe({ error: (error: HttpErrorResponse) => (failure = error) });
    sent(tasks).flush({ status: 500 }, refusal);
    expect(failure?.message).toContain(tasks);
    expect(JSON.stringify(failure)).not.toContain('of the next user');
  });
});
