import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { catchError, of } from 'rxjs';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { isSuccess } from '@app/services/request/reply-envelope';
import { BasePageService } from '@app/services/base-page.service';
import { PhotoService } from '@app/services/photo/photo.service';

/** Input for one picture, which is uploaded as soon as it is selected. */
@Component({
  selector: 'app-photo',
  templateUrl: 'carousel-photo.component.html',
  styleUrl: 'carousel-photo.component.scss',
  standalone: false,
})
export class CarouselPhotoComponent {
  /** URL of the stored picture, or data URL of a new picture. */
  @Input() imgSrc = '';
  @Output() readonly successSelf = new EventEmitter<string>();
  @Output() readonly delete = new EventEmitter<void>();
  /** Resolves when the last upload ends. If it has failed, `imgSrc` is empty. */
  upload = Promise.resolve();

  private readonly photoService = inject(PhotoService);
  private readonly previewService = inject(PreviewService);
  private readonly basePageService = inject(BasePageService);

  async pick(): Promise<void> {
    const picture = await this.photoService.takePicture('library', { watermark: false });
    if (!picture) return;
    this.imgSrc = picture.src;
    this.upload = this.store(picture.src);
  }

  remove(): void {
    this.imgSrc = '';
    this.delete.emit();
  }

  preview(): void {
    void this.previewService.open([this.imgSrc]);
  }

  private async store(src: string): Promise<void> {
    const request = this.photoService.uploadImg(this.photoService.buildFormData(src, 'photo'));
    const outcome = request.pipe(catchError(() => of(undefined)));
    const reply = await this.basePageService.whileLoading(outcome, { message: '上传中...' });
    // The user may have replaced or removed the picture during the upload.
    if (this.imgSrc !== src) return;
    if (reply?.object && isSuccess(reply)) {
      this.successSelf.emit(reply.object);
    } else {
      this.imgSrc = '';
      void this.basePageService.toast({ message: '上传失败，请重试' });
    }
  }
}
