import { Component, EventEmitter, Input, OnInit, Output, inject, numberAttribute } from '@angular/core';
import { firstValueFrom, timer } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { PhotoImage, PhotoService, PhotoType } from '@app/services/photo/photo.service';
import { requestTimeout } from '@app/services/request/http-options';
import { PreviewService } from '@app/components/ui/preview/preview.service';

/** What a form's record gets from its photo box. */
export interface PhotoRecord {
  imageUrls?: string[];
  base64s?: string[];
}

/** The photos of a form: those stored earlier, and new ones from the camera. */
@Component({ selector: 'app-photo', templateUrl: 'photo.component.html', styleUrl: 'photo.component.scss', standalone: false })
export class PhotoComponent implements OnInit {
  private readonly commonService = inject(CommonService);
  private readonly photoService = inject(PhotoService);
  private readonly gallery = inject(PreviewService);
  private readonly capture = new OneAtATime();
  private taken = Promise.resolve();

  /** The place that the watermark tells. */
  @Input() fdAddress = '';
  /** Addresses of stored photos: the form's own list, from which removed ones are taken. */
  @Input() beforeimg?: string[] | null = [];
  /** Most photos that the box holds, the stored ones included. */
  @Input({ transform: numberAttribute }) maxLength = 100;
  /** Fewest new photos. */
  @Input({ transform: numberAttribute }) minLength = 0;
  @Input() item?: PhotoRecord;
  @Input() packageName = 'checkrecord';
  @Input() photoType = PhotoType.photo;
  @Output() readonly successSelf = new EventEmitter<string[]>();

  /** The new ones; a form that keeps them gives its own list. */
  @Input() images: PhotoImage[] = [];
  /** What the last upload or offline save gave. */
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

  /** Done once a photo that was just taken is in the box; a phone that never gives it is not waited for. */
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
    // The form that embeds the box may keep the same list.
    this.images.length = 0;
    this.resUrlArr = [];
  }

  valid(): string {
    return this.photoService.valid(this.images, this);
  }

  async startUpload(): Promise<string[]> {
    await this.settled();
    const addresses = await this.photoService.startUpload(this.images, this);
    // An empty list is only told where it takes back the photos of an earlier upload.
    const isNews = addresses.length > 0 || this.resUrlArr.length > 0;
    this.resUrlArr = addresses;
    if (isNews) {
      if (this.item) this.item.imageUrls = addresses;
      this.successSelf.emit(addresses);
    }
    return addresses;
  }

  /** Hands the photos over for a form that is kept on the phone. */
  async saveFormData(): Promise<string[]> {
    await this.settled();
    await this.photoService.check(this.images, this);
    if (!this.images.length) throw new Error('There is no photo to save');
    this.resUrlArr = this.images.map((image) => image.src);
    if (this.item) this.item.base64s = this.resUrlArr;
    return this.resUrlArr;
  }
}
