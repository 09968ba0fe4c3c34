/*
 * Runs `OwnPlace` against a stubbed browser geolocation, where each test sets `answer` to decide
 * how the position request ends. One mock serves as both toast and alert, so the tests check the
 * message but not which of the two shows it.
 */
import { TestBed } from '@angular/core/testing';
import { EmptyError } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { Stay } from '@app/services/stay';
import { OwnPlace } from './own-place';

describe('OwnPlace', () => {
  const showMessage = vi.fn();
  let answer: (found: PositionCallback, failed: PositionErrorCallback) => void;

  beforeEach(() => {
    showMessage.mockReset();
    // The wrapper looks up `answer` at call time, so a test can assign it after this setup.
    vi.stubGlobal('navigator', {
      geolocation: { getCurrentPosition: (...asked: Parameters<typeof answer>) => answer(...asked) },
    });
    TestBed.configureTestingModule({
      providers: [{ provide: BasePageService, useValue: { toast: showMessage, alert: showMessage } }],
    });
  });
  afterEach(() => vi.unstubAllGlobals());

  // By default, `during` hands the request back unchanged, as if the user stayed on the screen.
  const find = (during = <T>(request: unknown) => request as Promise<T>) =>
    TestBed.inject(OwnPlace).find({ during } as unknown as Stay);

  it.each([
    ['refused', 1, '没有获得权限，无法定位'],
    ['switched off', 2, '请打开手机gps定位设置'],
    ['too slow', 3, '请打开手机gps定位设置'],
  ])('shows a message if the location is %s', async (_name, code, message) => {
    answer = (_found, failed) => failed({ code, PERMISSION_DENIED: 1 } as GeolocationPositionError);
    expect(await find()).toBeUndefined();
    expect(showMessage).toHaveBeenCalledExactlyOnceWith({ message });
  });

  it('converts the GPS position to the coordinates of the map', async () => {
    answer = (found) => found({ coords: { longitude: 116.404, latitude: 39.915 } } as GeolocationPosition);
    const { lng, lat } = (await find())!;
    expect([lng.toFixed(4), lat.toFixed(4)]).toEqual(['116.4166', '39.9227']);
  });

  it('shows no message after the user has left the screen', async () => {
    // The request stays unanswered, so only the rejection from `during` can end the search.
    answer = () => undefined;
    expect(await find(() => Promise.reject(new EmptyError()))).toBeUndefined();
    expect(showMessage).not.toHaveBeenCalled();
  });
});
