/*
 * Tests the form for the home modules through its rendered page, with HTTP replies supplied by the
 * test. Each case opens the page with a prepared reply, taps labelled elements and then checks the
 * tiles, the toast or the save requests.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Observable, firstValueFrom } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { Orders } from '@app/services/orders';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { DragAppPageModule } from './drag-app.module';
import { DragAppPage } from './drag-app.page';

describe('DragAppPage', () => {
  const back = vi.fn();
  const basePageService = {
    toast: vi.fn(),
    wayBack: () => back,
    // Resolves after the first reply, so a save stays pending until the test flushes its request.
    send: async (request: Observable<ReplyEnvelope>) => isSuccess(await firstValueFrom(request)),
  };

  function open(reply: object) {
    // The mocks are shared by the cases, so calls from an earlier one would be counted too.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      imports: [DragAppPageModule],
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([]),
        { provide: BasePageService, useValue: basePageService },
        { provide: Orders, useValue: basePageService },
      ],
    });
    const fixture = TestBed.createComponent(DragAppPage);
    const page = fixture.nativeElement as HTMLElement;
    // The first pass runs ngOnInit, which sends the request that is answered below. The second
    // pass renders the loaded modules.
    fixture.detectChanges();
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.endsWith('findAppHomeUserProjectData'))
      .flush(reply);
    fixture.detectChanges();
    // Several elements can carry the same label, and place picks one of them in document order.
    const tap = (label: string, place = 0) => {
      page.querySelectorAll<HTMLElement>(`[aria-label=${label}]`)[place].click();
      fixture.detectChanges();
    };
    const tiles = () => [...page.querySelectorAll('app-drag .ui-tiles > *')].map((tile) => tile.textContent.trim());
    // The selector skips the button inside app-back, which may also sit in the header.
    const save = () => page.querySelector<HTMLElement>('ion-header ion-button:not(app-back *)')!.click();
    // Unlike expectOne, match accepts any number of requests, so a case can also prove that none
    // was sent.
    const saves = () => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('saveAppHomeUserProjectModule'));
    return { tap, tiles, save, saves };
  }

  const modules = (appHomeModule?: string) => ({ status: 200, object: { homeData: [], appHomeModule } });

  it('saves added and removed modules only once', async () => {
    // Three ids are loaded but two tiles appear: 26 has no tile and is also absent from the saved
    // '6,4'.
    const { tap, tiles, save, saves } = open(modules('13,26,6'));
    expect(tiles()).toEqual(['设备管理', '电气火灾']);
    tap('添加火警主机');
    tap('删除设备管理', 1);
    expect(tiles()).toEqual(['电气火灾', '火警主机']);
    save();
    // The second tap comes while the first request is unanswered and must not send another.
    save();
    const requests = saves();
    expect(requests.map(({ request }) => (request.body as { moduleType: string }).moduleType)).toEqual(['6,4']);
    requests[0].flush({ status: 200 });
    // The way back follows the reply asynchronously, so the test has to wait for it.
    await vi.waitFor(() => expect(back).toHaveBeenCalledOnce());
  });

  it('does not remove the last module', () => {
    const { tap, tiles } = open(modules('14'));
    tap('删除维保记录', 1);
    expect(tiles()).toEqual(['维保记录']);
    expect(basePageService.toast).toHaveBeenCalledWith({ message: '最少保留1个应用' });
  });

  it('does not overwrite a list that could not be loaded, but an empty one', () => {
    const refused = open({ status: 500 });
    refused.save();
    expect(refused.saves()).toEqual([]);
    // A testing module that has created a component cannot be configured again, so the second page
    // needs a reset.
    TestBed.resetTestingModule();
    const empty = open(modules());
    empty.tap('添加巡查');
    empty.save();
    expect(empty.saves().length).toBe(1);
  });
});
