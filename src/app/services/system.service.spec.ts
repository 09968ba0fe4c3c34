/*
 * Runs `SystemService` against a fake backend and checks the caching of fault types, the joining
 * of pages and the content of page views. The fake timers also replace `Date.now()`, so the cache
 * ages only when a test advances the clock. A test subscribes first, then takes the waiting
 * request from `backend` and answers it, and the subscriber has the result at once.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, provideRouter } from '@angular/router';
import { screens } from '@app/screen';
import { SignedInState } from './session/signed-in-state';
import { FaultType, SystemService } from './system.service';

const noModule = () => Promise.reject(new Error('Not opened here'));
const faultTypes: FaultType[] = [{ id: 1, faultType: '漏水', deviceTypeId: 5 }];

describe('SystemService', () => {
  let service: SystemService;
  let backend: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    const routes = [
      { path: '', children: [] },
      ...screens('task', { 'check-point/:id/:status': noModule }),
      ...screens('news', { news: noModule }),
    ];
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter(routes)] });
    service = TestBed.inject(SystemService);
    backend = TestBed.inject(HttpTestingController);
  });

  afterEach(() => vi.useRealTimers());

  it('loads the fault types of a device type once in ten seconds, and does not cache a rejection', () => {
    const results: FaultType[][] = [];
    const load = (id?: number) => service.loadFaultType(id).subscribe((types) => results.push(types));
    // `expectOne` throws unless exactly one request matches, so each `answer` also proves that the
    // preceding call was not served from the cache.
    const answer = (reply: object) => backend.expectOne(({ url }) => url.endsWith('/findDeviceFaultTypeList')).flush(reply);
    load(5);
    answer({ status: 500 });
    load(5);
    answer({ status: 200, listObj: faultTypes });
    // The limit is inclusive: after exactly 10,000 ms the next `load(5)` needs no answer, and 1 ms
    // later it does. `load()` has a cache entry of its own, so it sends a request in between.
    vi.advanceTimersByTime(10_000);
    load(5);
    load();
    answer({ status: 200, listObj: [] });
    vi.advanceTimersByTime(1);
    load(5);
    answer({ status: 200, listObj: faultTypes });
    expect(results).toEqual([[], faultTypes, faultTypes, [], faultTypes]);
  });

  it('loads all check points, even if the backend limits the page size', () => {
    const found: number[][] = [];
    service.findCheckPointList({ deviceType: 3 }).subscribe((points) => found.push(points.map(({ id }) => id)));
    // The replies hold two points although 1000 were requested. The first ids 1, 3 and 5 give the
    // expected page numbers 1, 2 and 3, and the total of 5 ends the reading.
    for (const ids of [[1, 2], [3, 4], [5]]) {
      const page = backend.expectOne(({ url }) => url.endsWith('/findCheckPointBoundIot/'));
      expect(page.request.body).toMatchObject({ pageIndex: Math.ceil(ids[0] / 2), pageSize: 1000, deviceType: 3 });
      page.flush({ status: 200, listObj: ids.map((id) => ({ id })), totalCount: 5 });
    }
    expect(found).toEqual([[1, 2, 3, 4, 5]]);
  });

  // Only the first path segment counts. Matrix parameters are cut off before the route is looked
  // up, but a query string is not, so `check-point?a=1` matches no route and gets 999.
  it.each([
    ['/check-point/12/1', 1],
    ['/check-point;a=1', 1],
    ['/check-point?a=1', 999],
    ['/news', 999],
    ['/', 999],
  ])('counts a view of %s as feature %i', (url, pageType) => {
    TestBed.inject(SignedInState).set('user', '{"id":5}');
    service.savePageView(new NavigationEnd(1, url, url)).subscribe();
    const { request } = backend.expectOne(({ url: address }) => address.endsWith('/pageView/savePageView'));
    expect(request.body).toMatchObject({ pageUrl: url, pageType, projectId: '', userId: 5, clientType: 2 });
  });

  it.each(['/modify-user?phone=13800001001', '/binding/wechat-id'])('removes private data from the page view of %s', (url) => {
    service.savePageView(new NavigationEnd(1, url, url)).subscribe();
    const { request } = backend.expectOne(({ url: address }) => address.endsWith('/pageView/savePageView'));
    expect(request.body).toMatchObject({ pageUrl: url.match(/^\/[\w-]+/)![0] });
  });
});
