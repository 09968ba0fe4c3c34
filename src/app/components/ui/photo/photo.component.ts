import { Component, EventEmitter, Input, OnInit, Output, inject, numberAttribute } from '@angular/core';
import { firstValueFrom, timer } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { PhotoImage, PhotoService, PhotoType } from '@app/services/photo/photo.service';
import { requestTimeout } from '@app/services/request/http-options';
import { PreviewService } from '@app/components/ui/preview/preview.service';

/** Fields of a record that receive the uploaded or stored photos. */
export interface PhotoRecord {
  imageUrls?: string[];
  base64s?: string[];
}

/** Photos in a form: stored ones, and new ones taken with the camera. */
@Component({ selector: 'app-photo', templateUrl: 'photo.component.html', styleUrl: 'photo.component.scss', standalone: false })
export class PhotoComponent implements OnInit {
  private readonly commonService = inject(CommonService);
  private readonly photoService = inject(PhotoService);
  private readonly gallery = inject(PreviewService);
  private readonly capture = new OneAtATime();
  private taken = Promise.resolve();

  /** Location to print on the photos as part of the watermark. */
  @Input() fdAddress = '';
  /** URLs of stored photos. Removed photos are deleted from this array. */
  @Input() beforeimg?: string[] | null = [];
  /** Maximum number of photos, including stored ones. */
  @Input({ transform: numberAttribute }) maxLength = 100;
  /** Minimum number of new photos. */
  @Input({ transform: numberAttribute }) minLength = 0;
  @Input() item?: PhotoRecord;
  @Input() packageName = 'checkrecord';
  @Input() photoType = PhotoType.photo;
  @Output() readonly successSelf = new EventEmitter<string[]>();

  /** New photos. Forms that store drafts pass their own array. */
  @Input() images: PhotoImage[] = [];
  /** Result of the last call of `startUpload` or `saveFormData`. */
  resUrlArr: string[] = [];

  get noPermission(): boolean {
    return this.photoService.noPermission;
  }

  get isFull(): boolean {
    return this.maxLength <= this.images.length + (this.beforeimg?.length ?? 0);
  }

  ngOnInit(): void {
    this.commonService.loadSetPermission();
  }

  openCamera(): Promise<void> {
    if (this.capture.busy) return Promise.resolve();
    return (this.taken = this.capture.run(async () => {
      const options = { fdAddress: this.fdAddress };
      const image = await (this.photoType === PhotoType.photo
        ? this.photoService.takePicture('camera', options)
        : this.photoService.presentActionSheet(options));
      if (image) this.images.push(image);
    }));
  }

  /** Resolves when the photo being taken has been added, or after a timeout. */
  async settled(): Promise<void> {
    if (this.capture.busy) await Promise.race([this.taken, firstValueFrom(timer(requestTimeout))]);
  }

  preview(position: number, kind: 0 | 1): void {
    const stored = this.beforeimg ?? [];
    void this.gallery.open([...stored, ...this.images], kind ? stored.length + position : position);
  }

  cancelImgArr(_image: string, position: number): void {
    this.beforeimg?.splice(position, 1);
  }

  cancelImg(position: number): void {
    this.images.splice(position, 1);
  }

  clearImg(): void {
    // Empties the array instead of replacing it, because the form may use the same array.
    this.images.length = 0;
    this.resUrlArr = [];
  }

  valid(): string {
    return this.photoService.valid(this.images, this);
  }

  async startUpload(): Promise<string[]> {
    await this.settled();
    const urls = await this.photoService.startUpload(this.images, this);
    // An empty list is only a change if photos were uploaded before.
    const isChanged = urls.length > 0 || this.resUrlArr.length > 0;
    this.resUrlArr = urls;
    if (isChanged) {
      if (this.item) this.item.imageUrls = urls;
      this.successSelf.emit(urls);
    }
    return urls;
  }

  /** Returns the photos for a form that is stored on the phone. */
  async saveFormData(): Promise<string[]> {
    await this.settled();
    await this.photoService.check(this.images, this);
    if (!this.images.length) throw new Error('There is no photo to save');
    this.resUrlArr = this.images.map((image) => image.src);
    if (this.item) this.item.base64s = this.resUrlArr;
    return this.resUrlArr;
  }
}
