/*
 * Runs the scanner page with its real module, label handling and HTTP client, while the camera,
 * navigation, storage and messages are stubbed. `open` shows the page, `read` plays a scanned text
 * and `answer` replies to one request; the tests then look at navigation, messages and whether the
 * page closed. Time is faked, so pauses between scans pass only through `settle`.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { Subject } from 'rxjs';
import { environment } from '../../../../environments/environment';
import { Scanner } from '@app/platform/scanner';
import { BasePageService } from '@app/services/base-page.service';
import { CccfService } from '@app/services/cccf.service';
import { EventsService } from '@app/services/events.service';
import { ReadCode, ScanType } from '@app/services/scanned-code';
import { SignedInState } from '@app/services/session/signed-in-state';
import { StorageService } from '@app/services/offline/storage.service';
import { ScanPageModule } from './scan.module';
import { ScanPage } from './scan.page';

/**
 * Even with 0 ms this lets pending promises run, which the asynchronous steps between a scan and
 * its outcome need.
 */
const settle = (time = 0) => vi.advanceTimersByTimeAsync(time);

describe('ScanPage', () => {
  const screen = {
    alertError: vi.fn(),
    toast: vi.fn(),
    back: vi.fn(),
    hideStatusBar: vi.fn(),
    loading: () => Promise.resolve({ dismiss: () => undefined }),
    whileLoading: BasePageService.prototype.whileLoading,
  };
  const navigation = { navigateForward: vi.fn() };
  const storage = { readByIndex: vi.fn() };
  let codes: Subject<string>;
  let backend: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    // Removes return values as well as recorded calls, so the promise of `navigateForward` has to
    // be set again afterwards.
    vi.resetAllMocks();
    navigation.navigateForward.mockResolvedValue(true);
    codes = new Subject();
    // Has to be a regular function, because an arrow function can't be called with `new`. The
    // object it returns takes the place of the worker.
    vi.stubGlobal('Worker', function () {
      return { postMessage: vi.fn(), terminate: vi.fn() };
    });
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  // Without a type, the page gets NaN as its scan type and opens the screens for codes itself.
  async function open(type?: ScanType): Promise<ScanPage> {
    TestBed.configureTestingModule({
      imports: [ScanPageModule],
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: ActivatedRoute, useValue: { snapshot: { params: { type } } } },
        { provide: BasePageService, useValue: screen },
        { provide: NavController, useValue: navigation },
        { provide: StorageService, useValue: storage },
      ],
    });
    // Labels with `projectId` 5 belong to the current project; the label with 6 below is refused
    // as foreign.
    TestBed.inject(SignedInState).set('projectId', '5');
    backend = TestBed.inject(HttpTestingController);
    const fixture = TestBed.createComponent(ScanPage);
    // The component provides its own `Scanner`, so it must come from the component's injector for
    // the spies to affect the page.
    const scanner = fixture.debugElement.injector.get(Scanner);
    vi.spyOn(scanner, 'prepare').mockResolvedValue('granted');
    vi.spyOn(scanner, 'scan').mockReturnValue(codes);
    // Runs `ngOnInit`, so the spies must be in place before. `ionViewWillEnter` is called by hand
    // because no Ionic router shows the page here.
    fixture.detectChanges();
    fixture.componentInstance.ionViewWillEnter();
    await settle();
    return fixture.componentInstance;
  }

  // Fails unless exactly one open request contains the path. Returns the full URL so that a test
  // can check its parameters too.
  async function answer(path: string, reply: object): Promise<string> {
    await settle();
    const request = backend.expectOne(({ url }) => url.includes(path));
    request.flush(reply);
    await settle();
    return request.request.url;
  }

  async function read(text: string): Promise<void> {
    codes.next(text);
    await settle();
  }

  const address = 'http://site.example/qrcode/AA01?x=1';

  it.each([
    [ScanType.Text, address],
    [ScanType.Code, 'AA01'],
  ])('opened with type %i returns "%s" to the subscriber, and closes', async (type, handed) => {
    const received: unknown[] = [];
    await open(type);
    // Subscribed before the first scan, since a code read without a subscriber is not delivered to
    // anyone later.
    TestBed.inject(EventsService)
      .newObservableEvent()
      .subscribe((value) => received.push(value));
    await read(address);
    // The page has already handed over a code, so this second one must neither be delivered nor
    // close the page again.
    await read('http://site.example/qrcode/AA02');
    expect(received).toEqual([handed]);
    expect(screen.back).toHaveBeenCalledOnce();
  });

  // For `NavCode` the page stays open, and the subscriber decides through `resolve` whether
  // scanning goes on.
  it('returns codes until the subscriber accepts one', async () => {
    const received: ReadCode[] = [];
    await open(ScanType.NavCode);
    TestBed.inject(EventsService)
      .newObservableEvent<ReadCode>()
      .subscribe((value) => received.push(value));
    await read(address);
    received[0].resolve(false);
    // After a refusal scanning pauses for a second: a code after 900 ms is dropped, one after 1000
    // ms is delivered.
    await settle(900);
    await read('too early');
    await settle(100);
    await read('AA02');
    received[1].resolve(true);
    // Acceptance ends scanning for good, so even after two seconds AA03 is not delivered.
    await settle(2000);
    await read('AA03');
    expect(received.map(({ code }) => code)).toEqual(['AA01', 'AA02']);
    expect(screen.back).not.toHaveBeenCalled();
  });

  // Without a `buildingId` the label counts as free and leads to registration; the registered case
  // adds one and leads to the point's information.
  const point = { id: 9, qrNo: 'AA01', projectId: 5 };
  const information = ['/point-info', { queryParams: { qrNo: 'AA01', id: 9, type: 2 }, skipLocationChange: false }];
  const registration = ['/device-index', { queryParams: { qrNo: 'AA01', id: 9 }, skipLocationChange: true }];
  const unknown = '不可辨识的二维码,请重新扫码.';

  // Each row gives the permissions, the reply, the outcome and whether the page closes. An outcome
  // that is a string is the expected error message, otherwise it holds the arguments of the
  // navigation.
  it.each([
    ['registered', [], { status: 0, obj: { type: 1 }, object: { ...point, buildingId: 3 } }, information, false],
    ['without a payload', [], { status: 200 }, unknown, true],
    ['of another kind', [], { status: 200, obj: { type: 2 }, object: point }, unknown, true],
    [
      'of another project',
      [],
      { status: 200, obj: { type: 1 }, object: { ...point, projectId: 6 } },
      '该二维码不属于本项目',
      true,
    ],
    ['free', ['device_manage_register'], { status: 200, obj: { type: 1 }, object: point }, registration, false],
    [
      'free, without the permission',
      ['x'],
      { status: 200, obj: { type: 1 }, object: point },
      '暂无登记权限，请联系管理员',
      false,
    ],
  ])('handles a label %s', async (_name, permission, reply, outcome, closes) => {
    const page = await open();
    await answer('/findByOrgUserProjectPermission', { status: 200, object: permission });
    await read(address);
    // The busy state has to cover the whole request, and end with its reply.
    expect(page.jumpLoad).toBe(true);
    expect(await answer('/qrcode/', reply)).toBe(`${environment.baseUrl3}/qrcode/AA01?x=1`);
    expect(page.jumpLoad).toBe(false);
    expect(navigation.navigateForward.mock.calls).toEqual(typeof outcome === 'string' ? [] : [outcome]);
    expect(screen.alertError.mock.calls).toEqual(typeof outcome === 'string' ? [[outcome]] : []);
    expect(screen.back).toHaveBeenCalledTimes(closes ? 1 : 0);
  });

  it('uses the current permissions of the user, not those of his last visit', async () => {
    const page = await open();
    await answer('/findByOrgUserProjectPermission', { status: 200, object: ['x'] });
    await settle(2000);
    // Repeats the start of a visit. The second reply must replace the first permissions, so the
    // free label now leads to registration instead of a refusal.
    page.ngOnInit();
    await answer('/findByOrgUserProjectPermission', { status: 200, object: ['device_manage_register'] });
    await read(address);
    await answer('/qrcode/', { status: 200, obj: { type: 1 }, object: point });
    expect(navigation.navigateForward).toHaveBeenCalledWith(...registration);
  });

  it('continues scanning after the user has closed an error message', async () => {
    let close: () => void = () => undefined;
    // The promise stays pending until the test calls `close`, like a message that the user has not
    // closed yet.
    screen.alertError.mockReturnValue(new Promise<void>((resolve) => (close = resolve)));
    await open();
    await read('nothing');
    // Longer than the usual pause, which shows that scanning waits for the message and not just
    // for time to pass.
    await settle(2000);
    await read('nothing');
    expect(screen.alertError).toHaveBeenCalledOnce();
    close();
    await settle(1000);
    await read('nothing');
    expect(screen.alertError).toHaveBeenCalledTimes(2);
  });

  // `access_token` and `json` are dropped from the label's parameters, while the harmless `x=1` is
  // passed on.
  it('does not let a label override the parameters of the app', async () => {
    await open();
    await read('http://site.example/qrcode/AA01?access_token=theirs&x=1&json={}');
    expect(await answer('/qrcode/', { status: 500 })).toBe(`${environment.baseUrl3}/qrcode/AA01?x=1`);
  });

  it('requests the permissions again if they could not be loaded at first', async () => {
    await open();
    // The failed load leaves the permissions empty. The free label therefore causes a second
    // request for them, answered after the label's own, before registration opens.
    await answer('/findByOrgUserProjectPermission', { status: 500 });
    await settle(1000);
    await read(address);
    await answer('/qrcode/', { status: 200, obj: { type: 1 }, object: point });
    await answer('/findByOrgUserProjectPermission', { status: 200, object: ['device_manage_edit'] });
    expect(navigation.navigateForward.mock.calls).toEqual([registration]);
  });

  it('ignores a late reply after the user has left the screen', async () => {
    const page = await open();
    await read(address);
    page.back();
    page.ionViewWillLeave();
    await settle();
    // Leaving cancels the request itself. The cancellation must not be taken for a missing
    // connection, so the copy on the phone isn't read and no screen opens.
    expect(backend.expectOne(({ url }) => url.includes('/qrcode/')).cancelled).toBe(true);
    expect(storage.readByIndex).not.toHaveBeenCalled();
    expect(screen.back).toHaveBeenCalledOnce();
    expect(navigation.navigateForward).not.toHaveBeenCalled();
  });

  // Each row gives the stored check points, the expected toasts and the query parameters of the
  // opened screen. A stored point opens with type 2; with no match the original failure is passed
  // on.
  it.each([
    [[{ qrNo: 'AA01', checkPointId: 9, taskId: [1, 2] }], [], [{ qrNo: 'AA01', id: 9, type: 2 }]],
    [[], [[{ message: '未找到该巡查点' }]], []],
  ])('uses the data on the phone if the backend is unreachable: %j', async (rows, toasts, opened) => {
    storage.readByIndex.mockResolvedValue(rows);
    const page = await open();
    // Calls `start` directly to get hold of its promise, and turns a rejection into a value that
    // can be compared later.
    const failure = page.start('http://site.example/qrcode/AA01').catch((error: unknown) => error);
    // A `ProgressEvent` stands for a broken connection, which Angular reports as an error with
    // status 0.
    backend.expectOne(({ url }) => url.includes('/qrcode/')).error(new ProgressEvent('error'));
    await settle();
    expect(await failure).toEqual(rows.length ? undefined : expect.objectContaining({ status: 0 }));
    expect(page.jumpLoad).toBe(false);
    expect(storage.readByIndex).toHaveBeenCalledWith('checkPoints', 'AA01', 'qrNo');
    expect(screen.toast.mock.calls).toEqual(toasts);
    expect(navigation.navigateForward.mock.calls.map(([, options]) => options.queryParams)).toEqual(opened);
  });

  // Letters may be all upper or all lower case within a pair, but "aA" or trailing text makes the
  // label unreadable. `undefined` means that no request is expected and the page closes.
  it.each([
    ['12345aa67890AA', [{}, {}], '/cccf-devices'],
    ['12345AA67890AA', [{}], '/cccf-details'],
    ['12345AA67890AA', [], '没有查询到相关信息'],
    ['12345aA67890AA', undefined, '无法识别的二维码'],
    ['12345AA67890AA&x=1', undefined, '无法识别的二维码'],
  ])('handles the certification label %s of %j', async (code, products, outcome) => {
    await open();
    await read(`http://x.example/lableFind.jsp?code=${code}`);
    if (products) await answer('/other/cccf/findLabelInfoByCode', { status: 200, object: products });
    const opened = navigation.navigateForward.mock.calls.map(([path]) => path);
    // Joins opened paths and toasts, so the check also proves that just one of the two happened.
    expect([...opened, ...screen.toast.mock.calls.map(([{ message }]) => message)]).toEqual([outcome]);
    expect(screen.back).toHaveBeenCalledTimes(products ? 0 : 1);
    expect(TestBed.inject(CccfService).getDevices()).toHaveLength(products?.length ?? 0);
  });
});
