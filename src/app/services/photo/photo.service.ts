import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { Observable, catchError, firstValueFrom, of } from 'rxjs';
import { environment } from '../../../environments/environment';
import { CameraRefused, CameraService, PictureSource } from '@app/platform/camera';
import { LocalStorageService } from '@app/platform/local-storage';
import { BackendService } from '@app/services/request/backend.service';
import { uploadHttpOptions } from '@app/services/request/http-options';
import { Missing } from '@app/services/request/readers';
import { ObjectReply, isSuccess } from '@app/services/request/reply-envelope';
import { CommonService } from '@app/services/common.service';
import { drawPicture } from './picture';
import { createWatermark } from './watermark';

export enum PhotoType {
  /** The camera opens at once. */
  photo = 0,
  /** The user chooses between the photo library and the camera. */
  photoAndFile = 1,
}

export interface PhotoImage {
  name: string;
  /** JPEG data address. */
  src: string;
  /** Where the backend keeps it, once it has it. */
  address?: string;
}

export interface PictureOptions {
  /** Time and place are written below the picture, unless this is false. */
  watermark?: boolean;
  /** What the watermark tells after the project's name. */
  fdAddress?: string;
}

export interface UploadOptions {
  minLength?: number;
  maxLength?: number;
  /** The folder in the backend's file store. */
  packageName?: string;
}

const uploadFailed = '图片上传失败';

/**
 * The backend does not take this photo, however often it is sent; the message tells the user why. Any other failure of an upload
 * means that it got lost.
 */
export class RefusedPhoto extends Error {}

/** Stands in for the URLs of photos whose upload failed. */
export const missingPhotos = (failure: unknown): Missing =>
  Missing.because(failure instanceof RefusedPhoto ? failure.message : uploadFailed);

/** What HTTP says of a file itself: bad, too large, of no known type, or not to be worked with. */
const fileRefusals = [400, 413, 415, 422];

/** Takes pictures, and brings them to the backend's file store. */
@Injectable({ providedIn: 'root' })
export class PhotoService extends BackendService {
  private readonly camera = inject(CameraService);
  private readonly storage = inject(LocalStorageService);
  private readonly actionSheets = inject(ActionSheetController);
  private readonly commonService = inject(CommonService);

  /** Photos are switched off in the current project. */
  get noPermission(): boolean {
    return this.commonService.noPermission;
  }

  /** One picture from where the user chooses, or nothing when he chooses neither. */
  async presentActionSheet(options?: PictureOptions): Promise<PhotoImage | undefined> {
    const sheet = await this.actionSheets.create({
      buttons: [
        { text: '从相册选择图片', data: 'library' },
        { text: '拍照', data: 'camera' },
        { text: '取消', role: 'cancel' },
      ],
    });
    await sheet.present();
    const { data } = await sheet.onWillDismiss<PictureSource>();
    return data && this.takePicture(data, options);
  }

  /** One picture, scaled; nothing when the user changes his mind or the phone gives none. */
  async takePicture(
    source: PictureSource,
    { watermark = true, fdAddress = '' }: PictureOptions = {},
  ): Promise<PhotoImage | undefined> {
    const clarity = Number(this.storage.get('clarityType') || '0.8');
    try {
      const picture = await this.camera.takePicture(source, Math.round(100 * clarity) || 50);
      if (!picture) return undefined;
      const band = watermark ? createWatermark(this.commonService.projectName, fdAddress) : undefined;
      return { name: `${Date.now()}.jpg`, src: await drawPicture(picture, clarity, band) };
    } catch (error) {
      if (error instanceof CameraRefused) void this.basePageService.alertCameraRefused();
      else console.warn('No picture', error);
      return undefined;
    }
  }

  /** What keeps the images from being uploaded, or an empty text. */
  valid(images: PhotoImage[], { minLength = 1, maxLength = 4 }: UploadOptions = {}): string {
    if (this.noPermission) return '';
    if (images.length < minLength) return `至少上传${minLength}张图片`;
    if (images.length > maxLength) return `最多上传${maxLength}张图片`;
    return '';
  }

  /** Shows what `valid` finds, and fails then. */
  async check(images: PhotoImage[], options?: UploadOptions): Promise<void> {
    const message = this.valid(images, options);
    if (!message) return;
    void this.basePageService.toast({ message });
    throw new Error(message);
  }

  /** Gives the stored files' addresses in the order in which the backend answers; fails when one image fails. What is stored already is not sent again. */
  async startUpload(images: PhotoImage[], options: UploadOptions = {}): Promise<string[]> {
    if (this.noPermission) return [];
    await this.check(images, options);
    const addresses: string[] = [];
    await Promise.all(
      images.map(async (image) => {
        image.address ??= await this.storeImage(image.src, options.packageName ?? 'photo');
        addresses.push(image.address);
      }),
    );
    return addresses;
  }

  /** The address under which the backend stores an image, given as a data address. Fails for good with a `RefusedPhoto`, else for now. */
  async storeImage(src: string, packageName: string): Promise<string> {
    const upload = this.uploadImg(this.buildFormData(src, packageName)).pipe(
      catchError((failure: HttpErrorResponse) => {
        if (fileRefusals.includes(failure.status)) return of<ObjectReply<string>>({});
        throw failure;
      }),
    );
    const reply = await firstValueFrom(upload);
    if (!isSuccess(reply) || !reply.object) throw new RefusedPhoto(reply.msg || uploadFailed);
    return reply.object;
  }

  uploadImg(form: FormData): Observable<ObjectReply<string>> {
    return this.http.post<ObjectReply<string>>(`${environment.baseUrl1}/uploadFtpFile`, form, uploadHttpOptions);
  }

  /** The upload form of one image, given as a data address. */
  buildFormData(src: string, packageName: string): FormData {
    const form = new FormData();
    form.append('file', this.commonService.getBlobFromBase64(src), `${packageName}.jpeg`);
    form.append('packageName', packageName);
    form.append('access_token', this.state.token ?? '');
    return form;
  }
}
