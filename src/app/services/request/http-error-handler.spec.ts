/*
 * Checks what the user sees and what is logged when a request fails. The first test sends failures
 * through `HttpErrorHandler`, which must return the default result and either open the login
 * screen or show a message. The second passes errors to `GlobalErrorHandler`, as if nobody had
 * caught them. Both use the same mocks for navigation, messages and the console, which are cleared
 * before each test.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { SignedInState } from '@app/services/session/signed-in-state';
import { GlobalErrorHandler } from './global-error-handler';
import { HttpErrorHandler } from './http-error-handler';
import { Missing } from './readers';
import { Reasons, connectionError } from './reasons';

/**
 * The value `secret` is a marker: it must not turn up in the logged text.
 */
const url = 'http://backend.example/task?access_token=secret';

describe('failed requests', () => {
  const navigation = { navigateRoot: vi.fn() };
  const reasons = { show: vi.fn() };
  const log = [vi.spyOn(console, 'warn'), vi.spyOn(console, 'error')];

  beforeEach(() => {
    vi.clearAllMocks();
    // Clearing the mocks removes their recorded calls; this keeps the console quiet and must come
    // before the handlers run.
    log.forEach((spy) => spy.mockImplementation(() => undefined));
    TestBed.configureTestingModule({
      providers: [GlobalErrorHandler, { provide: NavController, useValue: navigation }, { provide: Reasons, useValue: reasons }],
    });
  });

  // Runs after each test, so every case also checks that neither warnings nor errors contain the
  // token.
  afterEach(() => expect(JSON.stringify(log.map((spy) => spy.mock.calls))).not.toContain('secret'));

  // The last column tells whether the login screen is expected. A status of 600, 603 or 606 in the
  // body asks for it, also as text, but 500 does not. HTTP status 401 does so only without a
  // token.
  it.each([
    [500, { status: 600 }, '', true],
    [500, { status: '603' }, '', true],
    [500, { status: 606 }, '', true],
    [500, { status: 500 }, '', false],
    [500, null, '', false],
    [401, null, '', true],
    [401, null, 't', false],
  ])('end an operation with its default result: %i %j with token "%s"', async (status, error, token, signIn) => {
    TestBed.inject(SignedInState).set('token', token);
    const handleError = TestBed.inject(HttpErrorHandler).createHandleError('TaskService');
    const result = await firstValueFrom(handleError('getTaskList', ['default'])(new HttpErrorResponse({ error, status, url })));
    expect(result).toEqual(['default']);
    // The two reactions exclude each other: a case that opens the login screen shows no message.
    expect(navigation.navigateRoot.mock.calls).toEqual(signIn ? [['/login']] : []);
    expect(reasons.show.mock.calls).toEqual(signIn ? [] : [[connectionError]]);
  });

  it('are shown to the user if nobody handles them, like rows without an id; other errors are only logged', () => {
    const handler = TestBed.inject(GlobalErrorHandler);
    handler.handleError(new HttpErrorResponse({ status: 500, url }));
    handler.handleError({ rejection: Missing.because('没有权限') });
    handler.handleError(new TypeError('x is undefined'));
    try {
      // The router throws at once for an undefined segment, before there is a promise, so the
      // `catch` gets its error.
      void TestBed.inject(Router).navigate(['/inspect', undefined]);
    } catch (failure) {
      handler.handleError(failure);
    }
    // Four errors give three messages, because the `TypeError` is only logged.
    expect(reasons.show.mock.calls).toEqual([[connectionError], ['没有权限'], ['数据不完整，无法打开']]);
    expect(log[1]).toHaveBeenCalledTimes(4);
  });
});
