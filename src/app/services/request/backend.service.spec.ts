/*
 * Checks what callers get from the requests that `BackendService` builds, using real services and
 * a mock backend. The cases cover the cleaning of null values, the reading of rows, totals and
 * JSONP, and the results of rejected or lost requests. All but the last go through `read`, which
 * sends one request and answers it.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable, firstValueFrom } from 'rxjs';
import { NetworkService } from '@app/platform/network';
import { DeviceService } from '@app/services/device.service';
import { ElectricalFireService } from '@app/services/electrical-fire.service';
import { FireHydrantService } from '@app/services/fire-hydrant.service';
import { Unanswered, isMissing } from './readers';
import { ScanService } from '@app/services/scan.service';

describe('responses of the backend', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] }));

  // `firstValueFrom` must come first: it subscribes, and only then does `HttpClient` send the
  // request that `expectOne` looks for.
  const read = (call: Observable<unknown>, reply: object) => {
    const result = firstValueFrom(call);
    TestBed.inject(HttpTestingController)
      .expectOne(() => true)
      .flush(reply);
    return result;
  };

  it('contain undefined instead of null, and no empty rows, but keep null in lists of numbers', async () => {
    const stored = {
      id: 1,
      pointLocation: null,
      devices: [null, { id: 2, deviceName: null, parts: [null] }],
      counts: [1, null, 3],
    };
    const point = await read(TestBed.inject(DeviceService).findCheckPointDetails({ id: 1 }), { status: 200, obj: stored });
    // `toEqual` ignores properties that are undefined, so `pointLocation` may be absent or
    // undefined. In `counts` the gap must stay, or 3 would move to another index.
    expect(point).toEqual({ id: 1, devices: [{ id: 2, parts: [] }], counts: [1, undefined, 3] });
  });

  it('contain the total number of rows next to the rows', async () => {
    const page = TestBed.inject(ElectricalFireService).findElectricalFireDevice({ pageIndex: 1, pageSize: 1 });
    // The two totals differ on purpose: the one beside the rows, 31, must win over the outer 0.
    const reply = { status: 200, totalCount: 0, object: { listObj: [{ id: 1 }], totalCount: 31 } };
    expect(await read(page, reply)).toMatchObject({ rows: [{ id: 1 }], total: 31 });
  });

  it('are a failure, not an empty list, if they contain something else instead of rows', async () => {
    const records = TestBed.inject(ElectricalFireService).findElectricalFireDevice({ pageIndex: 1, pageSize: 15 });
    expect(isMissing(await read(records, { status: 200, object: { listObj: { id: 1 } } }))).toBe(true);
  });

  it('contain no products if a label is rejected', async () => {
    // The 500 is in the body of a successful HTTP response, so this is a rejection by the backend
    // and not a failed request.
    expect(await read(TestBed.inject(ScanService).getCccf('12345AA67890AA'), { status: 500 })).toStrictEqual([]);
  });

  it('contain an address as JSONP, or none', async () => {
    const look = (object?: string) => read(TestBed.inject(FireHydrantService).getLatLng({ lat: 22.54, lng: 114.02 }), { object });
    const address = { formatted_address: '文昌街1号' };
    // The address is the `result` inside the callback's argument. Text without such a call, or no
    // text, gives undefined.
    expect(await look(`renderReverse&&renderReverse(${JSON.stringify({ result: address })});`)).toEqual(address);
    expect(await look('<html>')).toBeUndefined();
    expect(await look()).toBeUndefined();
  });

  it.each([true, false])('to an order may be lost only if there was a network: %s', async (connected) => {
    // Must be set before the order is sent, because `sendOrder` reads `connected` on subscription.
    vi.spyOn(TestBed.inject(NetworkService), 'connected', 'get').mockReturnValue(connected);
    const reply = firstValueFrom(TestBed.inject(ElectricalFireService).deleteBindDevice({ ids: [1] }));
    TestBed.inject(HttpTestingController)
      .expectOne(() => true)
      .error(new ProgressEvent('error'));
    // A `ProgressEvent` error has status 0, which `mayBeExecuted` accepts. So the connection alone
    // decides between `Unanswered` and a plain reply with an error message.
    expect((await reply) instanceof Unanswered).toBe(connected);
  });
});
