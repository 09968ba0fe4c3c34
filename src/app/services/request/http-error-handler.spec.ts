import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { GlobalErrorHandler } from './global-error-handler';
import { HttpErrorHandler, connectionError } from './http-error-handler';

const url = 'http://backend.example/task?access_token=secret';

describe('failures', () => {
  const navigation = { navigateRoot: vi.fn() };
  const basePageService = { toast: vi.fn() };
  const log = [vi.spyOn(console, 'warn'), vi.spyOn(console, 'error')];

  beforeEach(() => {
    vi.clearAllMocks();
    log.forEach((spy) => spy.mockImplementation(() => undefined));
    TestBed.configureTestingModule({
      providers: [
        GlobalErrorHandler,
        { provide: NavController, useValue: navigation },
        { provide: BasePageService, useValue: basePageService },
      ],
    });
  });

  afterEach(() => expect(JSON.stringify(log.map((spy) => spy.mock.calls))).not.toContain('secret'));

  it.each([
    [{ status: 600 }, true],
    [{ status: '603' }, true],
    [{ status: 606 }, true],
    [{ status: 500 }, false],
    [null, false],
  ])('end an operation with its default result: %j', async (error, signIn) => {
    const handleError = TestBed.inject(HttpErrorHandler).createHandleError('TaskService');
    const result = await firstValueFrom(
      handleError('getTaskList', ['default'])(new HttpErrorResponse({ error, status: 500, url })),
    );
    expect(result).toEqual(['default']);
    expect(navigation.navigateRoot.mock.calls).toEqual(signIn ? [['/login']] : []);
    expect(basePageService.toast.mock.calls).toEqual(signIn ? [] : [[{ message: connectionError }]]);
  });

  it('that nobody caught reach the user when a request failed, else only the log', () => {
    const handler = TestBed.inject(GlobalErrorHandler);
    handler.handleError(new HttpErrorResponse({ status: 500, url }));
    handler.handleError({ rejection: new HttpErrorResponse({ status: 500, url }) });
    handler.handleError(new TypeError('x is undefined'));
    expect(basePageService.toast).toHaveBeenCalledTimes(2);
    expect(log[1]).toHaveBeenCalledTimes(3);
  });
});
