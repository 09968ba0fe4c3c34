/*
 * Drives the photo component against a mocked HTTP backend and checks when uploads and drafts
 * change the record. The tests create a box with new photos and one earlier URL, start the upload,
 * and then answer the captured requests by hand in an order of their choice. The toast, gallery
 * and camera stubs are shared by the tests, and beforeEach resets only the toast.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CameraService } from '@app/platform/camera';
import { BasePageService } from '@app/services/base-page.service';
import { PhotoImage, PhotoService } from '@app/services/photo/photo.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { PhotoComponent } from './photo.component';
import { PhotoModule } from './photo.module';

describe('PhotoComponent', () => {
  const toast = vi.fn();
  const gallery = { open: vi.fn() };
  // This promise never settles, so a picture taken through this stub keeps the component busy.
  const camera = { takePicture: vi.fn(() => new Promise(() => undefined)) };

  beforeEach(() => {
    toast.mockReset();
    TestBed.configureTestingModule({
      imports: [PhotoModule],
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: BasePageService, useValue: { toast } },
        { provide: PreviewService, useValue: gallery },
        { provide: CameraService, useValue: camera },
      ],
    });
    TestBed.inject(SignedInState).set('noPhoto', '0');
  });

  function createBox(names: string[]) {
    const fixture = TestBed.createComponent(PhotoComponent);
    const box = fixture.componentInstance;
    // The name is also the content of the photo, so a test can tell which photo a request carries:
    // '2' is encoded as Mg== and is read back from the file as '2'.
    box.images = names.map((name) => ({ name, src: `data:image/jpeg;base64,${btoa(name)}` }));
    box.item = { imageUrls: ['earlier'] };
    return { fixture, box, item: box.item };
  }

  // Requests returned by match are no longer open in the controller, so a later call returns only
  // those that were sent since.
  const uploads = () => TestBed.inject(HttpTestingController).match((request) => request.url.endsWith('/uploadFtpFile'));

  async function startUpload(box: PhotoComponent) {
    const result = box.startUpload();
    // Marks a rejection as handled, because the promise may fail before the test awaits it. The
    // caller still gets the original promise and sees the error.
    result.catch(() => undefined);
    // A timer fires after the pending promise callbacks, so startUpload gets past its awaits and
    // the requests are out before they are collected.
    await new Promise((resolve) => setTimeout(resolve));
    return { result, requests: uploads() };
  }

  it('adds the URLs to the record when all photos are uploaded', async () => {
    const { box, item } = createBox(['1', '2', '3']);
    const { result, requests } = await startUpload(box);
    const form = requests[1].request.body as FormData;
    expect([form.get('packageName'), (form.get('file') as File).name]).toEqual(['checkrecord', 'checkrecord.jpeg']);
    expect(await (form.get('file') as File).text()).toBe('2');
    // The URLs are expected in the order of the answers, 1, 2, 0, and not in that of the photos.
    // Before each answer the record must still hold its earlier URL.
    for (const index of [1, 2, 0]) {
      expect(item.imageUrls).toEqual(['earlier']);
      requests[index].flush({ status: 200, object: `file${index}` });
      // Gives promise callbacks a turn, so that a record changed too early would show up in the
      // next check.
      await Promise.resolve();
    }
    expect(await result).toEqual(['file1', 'file2', 'file0']);
    expect(item.imageUrls).toEqual(['file1', 'file2', 'file0']);
  });

  it('does not change the record if an upload fails', async () => {
    const { box, item } = createBox(['1', '2']);
    const { result, requests } = await startUpload(box);
    requests[0].flush({ status: 200, object: 'file' });
    // One photo has been uploaded by now, but the rejection leaves startUpload before it assigns
    // imageUrls.
    requests[1].flush({ status: 500 });
    await expect(result).rejects.toThrow();
    expect(item.imageUrls).toEqual(['earlier']);
  });

  it('waits for a photo that is being taken', async () => {
    const { box, item } = createBox([]);
    let finish: (image: PhotoImage) => void = () => undefined;
    // Keeps the resolver outside the promise, so the photo stays unfinished until the test calls
    // finish.
    const making = new Promise<PhotoImage>((resolve) => (finish = resolve));
    vi.spyOn(TestBed.inject(PhotoService), 'takePicture').mockReturnValue(making);
    void box.openCamera();
    // The capture is still busy, so saveFormData waits in settled. Without that wait the list
    // would be empty and there would be nothing to save.
    const saved = box.saveFormData();
    finish({ name: '1', src: 'data:image/jpeg;base64,MQ==' });
    expect(await saved).toEqual(['data:image/jpeg;base64,MQ==']);
    expect(item).toMatchObject({ base64s: ['data:image/jpeg;base64,MQ=='] });
  });

  it('removes the URL of a photo that was deleted after its upload', async () => {
    const { box, item } = createBox(['1']);
    const { result, requests } = await startUpload(box);
    requests[0].flush({ status: 200, object: 'file' });
    await result;
    box.cancelImg(0);
    // There are no photos left, but resUrlArr still holds the URL of the first upload. Therefore
    // the empty result counts as a change and is written to the record.
    await box.startUpload();
    expect(item.imageUrls).toEqual([]);
  });

  it('uploads nothing if the number of photos is wrong', async () => {
    const { box } = createBox(['1', '2']);
    for (const [minLength, maxLength, message] of [
      [3, 100, '至少上传3张图片'],
      [0, 1, '最多上传1张图片'],
    ] as const) {
      // Two photos are one too few for a minimum of 3, and one too many for a maximum of 1.
      Object.assign(box, { minLength, maxLength });
      await expect(box.startUpload()).rejects.toThrow();
      await expect(box.saveFormData()).rejects.toThrow();
      expect(toast).toHaveBeenLastCalledWith({ message });
    }
    expect(uploads()).toEqual([]);
  });

  it('includes stored photos in the maximum, and shows them before the new ones', async () => {
    const { fixture, box } = createBox(['1']);
    box.beforeimg = ['a', 'b'];
    // The limit is passed as a string, as a plain template attribute would be, and numberAttribute
    // turns it into the number 4.
    fixture.componentRef.setInput('maxLength', '4');
    fixture.detectChanges();
    const page = fixture.nativeElement as HTMLElement;
    const button = () => page.querySelector<HTMLElement>('[aria-label=拍照]');
    // Index 2 is the first new photo, because the two stored ones come before it.
    page.querySelectorAll<HTMLElement>('[aria-label=查看图片]')[2].click();
    expect(gallery.open).toHaveBeenCalledWith(['a', 'b', box.images[0]], 2);

    button()?.click();
    // The first tap is still waiting for the camera, so openCamera returns early on the second.
    button()?.click();
    expect(camera.takePicture).toHaveBeenCalledTimes(1);
    // Two stored and two new photos reach the maximum of 4, so isFull becomes true and the button
    // disappears.
    box.images.push({ name: '2', src: '' });
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    expect(button()).toBeNull();
  });
});
