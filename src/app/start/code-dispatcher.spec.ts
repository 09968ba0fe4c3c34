/*
 * Tests what a code from a tag or link leads to: a screen, a message or a login on a PC. The
 * dispatcher and label lookup are real, while screens, navigation, phone storage and the HTTP
 * backend are replaced. Each test passes a code to dispatch() with the replies in the order in
 * which the requests are expected, then checks the calls of the mocks.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '../../environments/environment';
import { BasePageService } from '@app/services/base-page.service';
import { StorageService } from '@app/services/offline/storage.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { CodeDispatcher } from './code-dispatcher';

const address = 'http://site.example/qrcode/AA01';
/**
 * A timer runs after the pending promise callbacks, so the next request has been sent by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

describe('CodeDispatcher', () => {
  const loading = { dismiss: vi.fn() };
  // whileLoading is the real method, running on this object. It therefore gets the `loading` mock,
  // whose dismiss() shows that the indicator was removed.
  const screen = {
    alertAndWait: vi.fn(),
    confirm: vi.fn(),
    toast: vi.fn(),
    back: vi.fn(),
    go: vi.fn(),
    hideStatusBar: vi.fn(),
    loading: vi.fn(() => Promise.resolve(loading)),
    whileLoading: BasePageService.prototype.whileLoading,
  };
  // Returns undefined, so openPoint also goes through its branch for a navigation that the router
  // ignored.
  const navigation = { navigateForward: vi.fn() };
  const storage = { readByIndex: vi.fn(() => Promise.resolve([{ checkPointId: 9, qrNo: 'AA01' }])) };
  let backend: HttpTestingController;

  beforeEach(() => {
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: BasePageService, useValue: screen },
        { provide: NavController, useValue: navigation },
        { provide: StorageService, useValue: storage },
      ],
    });
    // Project 5 is the current one. Labels with projectId 6 below belong to another project.
    TestBed.inject(SignedInState).set('projectId', '5');
    backend = TestBed.inject(HttpTestingController);
  });

  // Fails a test that leaves a request unanswered. Tests without replies rely on this to prove
  // that nothing was sent.
  afterEach(() => backend.verify());

  // Answers the requests one after the other, because a later one may depend on the reply before
  // it. Each path must match exactly one open request. Returns the requests so that a test can
  // check their URL and body.
  async function dispatch(code: string, ...replies: [path: string, reply: object][]): Promise<TestRequest[]> {
    const requests: TestRequest[] = [];
    const done = TestBed.inject(CodeDispatcher).start(code);
    for (const [path, reply] of replies) {
      await settle();
      const request = backend.expectOne(({ url }) => url.includes(path));
      request.flush(reply);
      requests.push(request);
    }
    await done;
    return requests;
  }

  // The query and fragment are cut off, and slashes are encoded. '../task/delete' thus becomes
  // '..%2Ftask%2Fdelete' and cannot lead to another path of the backend.
  it.each([
    ['http://site.example/qrv/mt/mtMaterialLoc/vqr/AA0000004603', 'AA0000004603'],
    ['http://site.example/qrcode/AA01?access_token=mine#top', 'AA01'],
    ['http://site.example/qrcode/../task/delete', '..%2Ftask%2Fdelete'],
  ])('looks %s up as one segment', async (code, segment) => {
    const [{ request }] = await dispatch(code, ['/qrcode/', { status: 500, msg: '系统繁忙' }]);
    expect(request.urlWithParams).toBe(`${environment.baseUrl3}/qrcode/${segment}`);
    expect(screen.toast).toHaveBeenCalledWith({ message: '系统繁忙' });
  });

  // '..' contains no letter or digit, and the last text has nothing in front of '/qrcode/', which
  // the pattern requires. pointCode returns undefined for both, and no request is sent.
  it.each(['http://site.example/', 'http://site.example/qrcode/..', '/qrcode/AA01http'])(
    'does not recognise %s',
    async (code) => {
      await dispatch(code);
      expect(screen.alertAndWait).toHaveBeenCalledWith({ message: '不可辨识的码' });
    },
  );

  const point = { id: 9, qrNo: 'AA01', projectId: 5 };
  // skipLocationChange is true because these tests have no unsaved work.
  const information = ['/point-info', { queryParams: { qrNo: 'AA01', id: 9, type: 2 }, skipLocationChange: true }];
  const registration = ['/device-index', { queryParams: { qrNo: 'AA01', id: 9 }, skipLocationChange: true }];

  // The first label belongs to project 6 but has a buildingId, and its point opens all the same.
  // The last one has no buildingId and is refused because of its project.
  it.each([
    ['registered', { status: 0, obj: { type: 1 }, object: { ...point, projectId: 6, buildingId: 3 } }, information],
    ['in use without a kind', { status: 200, object: { ...point, num: 1 } }, information],
    ['of another kind', { status: 200, obj: { type: 2 }, object: point }, '不可辨识的二维码'],
    ['of another project', { status: 200, obj: { type: 1 }, object: { ...point, projectId: 6 } }, '该二维码不属于本项目'],
  ])('with a label %s', async (_name, reply, outcome) => {
    await dispatch(address, ['/qrcode/', reply]);
    // An outcome given as text is the expected alert, and one given as an array holds the
    // arguments of the expected navigation. The other mock must stay unused.
    expect(navigation.navigateForward.mock.calls).toEqual(typeof outcome === 'string' ? [] : [outcome]);
    expect(screen.alertAndWait.mock.calls).toEqual(typeof outcome === 'string' ? [[{ message: outcome }]] : []);
    // An NFC tag that is held to the phone by accident must not close a form.
    expect(screen.back).not.toHaveBeenCalled();
  });

  // The copy is found by its qrNo, and its checkPointId 9 becomes the id in the same navigation as
  // for an online reply.
  it('opens the check point of a tag from the copies on the phone if there is no network', async () => {
    const done = TestBed.inject(CodeDispatcher).start(address);
    await settle();
    backend.expectOne(({ url }) => url.includes('/qrcode/AA01')).error(new ProgressEvent('error'));
    await done;
    expect(storage.readByIndex).toHaveBeenCalledWith('checkPoints', 'AA01', 'qrNo');
    expect(navigation.navigateForward.mock.calls).toEqual([information]);
  });

  it.each([
    [['device_manage_register'], true],
    [['task_manage_edit'], false],
  ])('registers a new label only with permission in the current project: %j', async (object, allowed) => {
    // Neither num nor buildingId is set, so this label counts as new, and the permissions are
    // requested after the lookup.
    const lookup = { status: 200, obj: { type: 1 }, object: point };
    await dispatch(address, ['/qrcode/', lookup], ['/findByOrgUserProjectPermission', { status: 200, object }]);
    expect(navigation.navigateForward.mock.calls).toEqual(allowed ? [registration] : []);
    expect(screen.alertAndWait.mock.calls).toEqual(allowed ? [] : [[{ message: '暂无登记权限，请联系管理员' }]]);
  });

  const signIn = 'http://pc.example/loginUpQrCodeLoginInfo?uuid=a%20b&access_token=theirs&json=1';

  // Without replies, the check after each test fails if a login request is sent.
  it('does not log in on a PC without consent', async () => {
    screen.confirm.mockResolvedValue(false);
    await dispatch(signIn);
  });

  it.each([
    [200, '登录成功', [['/tabs/tab1']]],
    [500, '没有查询到相关信息', []],
  ])('logs in on a PC with consent: status %i', async (status, message, opened) => {
    screen.confirm.mockResolvedValue(true);
    const [{ request }] = await dispatch(signIn, ['/loginUpQrCodeLoginInfo/', { status }]);
    // Only the uuid is taken from the address, decoded from 'a%20b'. The access_token in it is not
    // passed on in the body.
    expect(request.body).toEqual({ uuid: 'a b' });
    expect(loading.dismiss).toHaveBeenCalledOnce();
    expect(screen.toast).toHaveBeenCalledWith({ message });
    expect(screen.go.mock.calls).toEqual(opened);
  });

  // A reply with ccfProduct causes no toast. The slash in '1/2' is sent as %2F, so the number
  // stays one segment of the path.
  it.each([
    [{ ccfProduct: { code: '1' } }, []],
    [{}, [[{ message: '没有查询到相关信息' }]]],
  ])('looks a certification label up: %j', async (reply, toasts) => {
    await dispatch('http://x.example/lableFind.jsp?no=1/2', ['/mt/mtMaterialLoc/getLabelInfoByCodeList/1%2F2', reply]);
    expect(loading.dismiss).toHaveBeenCalledOnce();
    expect(screen.toast.mock.calls).toEqual(toasts);
  });
});
