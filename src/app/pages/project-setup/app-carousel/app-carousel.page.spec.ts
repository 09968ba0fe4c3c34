/*
 * Tests the slideshow form together with its real picture inputs, while the services around them
 * are replaced by simple objects. `open` shows the stored pictures and returns the pending upload
 * as a `Subject`, so each test decides when the upload ends and with which reply. The tests press
 * the buttons through `tap`, and end the upload through `answer`.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { ObservableInput, Subject, firstValueFrom, from, of } from 'rxjs';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { BasePageService } from '@app/services/base-page.service';
import { PhotoService } from '@app/services/photo/photo.service';
import { BackgroundMap, ProjectSetupService } from '@app/services/project-setup.service';
import { AppCarouselPageModule } from './app-carousel.module';
import { AppCarouselPage } from './app-carousel.page';

describe('AppCarouselPage', () => {
  const back = vi.fn();
  const basePageService = {
    toast: vi.fn(),
    wayBack: () => back,
    whileLoading: (request: ObservableInput<unknown>) => firstValueFrom(from(request)),
    accepted: isSuccess,
  };
  const savePhoto = vi.fn(() => of({ status: 200 }));
  // `img5` is undefined, while `img2`, `img4` and `img6` don't exist at all. The form must turn
  // both kinds of gaps into empty strings.
  const found = { id: 7, img1: 'one', img3: 'three', img5: undefined };

  async function open(stored: Partial<BackgroundMap> | undefined = found) {
    // The mocks are shared by all tests, so their calls must be forgotten before each one counts
    // them.
    vi.clearAllMocks();
    const upload = new Subject<ReplyEnvelope>();
    const photoService = {
      takePicture: () => Promise.resolve({ name: 'new', src: 'data:,' }),
      buildFormData: () => new FormData(),
      uploadImg: () => upload,
    };
    TestBed.configureTestingModule({
      imports: [AppCarouselPageModule],
      providers: [
        provideRouter([]),
        { provide: BasePageService, useValue: basePageService },
        { provide: PreviewService, useValue: {} },
        { provide: PhotoService, useValue: photoService },
        { provide: ProjectSetupService, useValue: { findPhotoData: () => of(stored), savePhoto } },
      ],
    });
    const fixture = TestBed.createComponent(AppCarouselPage);
    fixture.detectChanges();
    // The form opens asynchronously, so the page must be rendered once more after that, before a
    // test can use the picture inputs.
    await vi.waitFor(() => expect(fixture.componentInstance.form.isOpen).toBe(true));
    fixture.detectChanges();
    const slot = (index: number) => (fixture.nativeElement as HTMLElement).querySelectorAll('app-photo')[index];
    const tap = async (index: number, label: string) => {
      slot(index).querySelector<HTMLElement>(`[aria-label=${label}]`)!.click();
      // Gives `pick` the turn it needs to receive the picture, so that `imgSrc` and `upload` are
      // set before the test continues.
      await Promise.resolve();
      fixture.detectChanges();
    };
    return { page: fixture.componentInstance, tap, upload };
  }

  async function answer(upload: Subject<ReplyEnvelope>, reply: ReplyEnvelope) {
    upload.next(reply);
    upload.complete();
    // A timer runs after all waiting promise callbacks, so `store` and `save` have dealt with the
    // reply by then.
    await new Promise((resolve) => setTimeout(resolve));
  }

  it('waits for an active upload before saving all six pictures', async () => {
    const { page, tap, upload } = await open();
    await tap(0, '删除图片');
    await tap(1, '添加图片');
    void page.save();
    await new Promise((resolve) => setTimeout(resolve));
    expect(savePhoto).not.toHaveBeenCalled();
    await answer(upload, { status: 200, object: 'two' });
    const pictures = { img1: '', img2: 'two', img3: 'three', img4: '', img5: '', img6: '' };
    expect(savePhoto).toHaveBeenCalledExactlyOnceWith({ ...pictures, id: 7, setType: 2 });
    expect(back).toHaveBeenCalledOnce();
  });

  it('does not save after a failed upload until the user tries again', async () => {
    const { page, tap, upload } = await open();
    await tap(1, '添加图片');
    const saved = page.save();
    await answer(upload, { status: 500 });
    await saved;
    expect(savePhoto).not.toHaveBeenCalled();
    expect(basePageService.toast).toHaveBeenCalledExactlyOnceWith({ message: '上传失败，请重试' });
    // The first attempt counted 3 pictures before the wait and 2 after it, so it stopped. Now the
    // failed one is already gone, both counts are 2, and the form is submitted.
    await page.save();
    expect(savePhoto).toHaveBeenCalledOnce();
  });

  it('ignores an upload if its picture was removed', async () => {
    const { page, tap, upload } = await open();
    await tap(1, '添加图片');
    await tap(1, '删除图片');
    // The reply is a success, but `imgSrc` no longer equals the uploaded picture, so `store` drops
    // it.
    await answer(upload, { status: 200, object: 'two' });
    expect(page.form.value).toMatchObject({ img1: 'one', img2: '', img3: 'three' });
  });
});
