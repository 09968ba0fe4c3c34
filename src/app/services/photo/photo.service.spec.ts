/*
 * Checks how `storeImage` sorts failed uploads into refused photos and errors that may be
 * temporary, and which text `missingPhotos` gives for them. Each case answers the upload through
 * the mock backend, lets fake time pass so that a repeated request is answered too, and then
 * inspects the caught error.
 */
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CameraService } from '@app/platform/camera';
import { BasePageService } from '@app/services/base-page.service';
import { httpProviders } from '@app/services/request/http-providers';
import { PhotoService, RefusedPhoto, missingPhotos } from './photo.service';

describe('a photo', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    const screen = [BasePageService, CameraService].map((provide) => ({ provide, useValue: {} }));
    TestBed.configureTestingModule({ providers: [httpProviders, provideHttpClientTesting(), ...screen] });
  });

  afterEach(() => vi.useRealTimers());

  it.each([
    ['refused', 'a reason', (request: TestRequest) => request.flush({ status: 500, msg: '图片过大' })],
    ['refused', 'HTTP status 413', (request: TestRequest) => request.flush('', { status: 413, statusText: 'Too large' })],
    ['lost', 'HTTP status 502', (request: TestRequest) => request.flush('', { status: 502, statusText: 'Bad gateway' })],
    ['lost', 'no response', (request: TestRequest) => request.error(new ProgressEvent('error'))],
  ])('is %s if the response to its upload is %s', async (outcome, reply, answer) => {
    // The promise can't be awaited yet, because it settles only after the loop has answered.
    // `catch` turns the rejection into a value.
    const failure = TestBed.inject(PhotoService)
      .storeImage('data:image/jpeg;base64,/9j/', 'photo')
      .catch((error: unknown) => error);
    // Failed requests are sent twice.
    for (let attempt = 0; attempt < 2; attempt++) {
      // `match` may return an empty array, so a round without a pending request does no harm.
      TestBed.inject(HttpTestingController)
        .match(({ url }) => url.endsWith('/uploadFtpFile'))
        .forEach(answer);
      await vi.advanceTimersByTimeAsync(1000);
    }
    // 413 is one of the `fileRefusals`, which `storeImage` turns into an empty reply and then into
    // `RefusedPhoto`; 502 is passed on unchanged.
    expect((await failure) instanceof RefusedPhoto).toBe(outcome === 'refused');
    expect(missingPhotos(await failure).why).toBe(reply === 'a reason' ? '图片过大' : '图片上传失败');
  });
});
