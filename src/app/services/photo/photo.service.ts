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
  /** Opens the camera directly. */
  photo = 0,
  /** Lets the user choose between the photo library and the camera. */
  photoAndFile = 1,
}

export interface PhotoImage {
  name: string;
  /** JPEG as data URL. */
  src: string;
  /** URL of the photo, once it is uploaded. */
  address?: string;
}

export interface PictureOptions {
  /** Whether to write the time and place below the picture; true by default. */
  watermark?: boolean;
  /** Text after the project name in the watermark. */
  fdAddress?: string;
}

export interface UploadOptions {
  minLength?: number;
  maxLength?: number;
  /** Folder on the file server. */
  packageName?: string;
}

const uploadFailed = '图片上传失败';

/**
 * The file server rejects this photo for the reason in the message, so sending it again is useless. Other upload errors
 * may be temporary.
 */
export class RefusedPhoto extends Error {}

/** Returns why photos could not be uploaded, in place of their URLs. */
export const missingPhotos = (failure: unknown): Missing =>
  Missing.because(failure instanceof RefusedPhoto ? failure.message : uploadFailed);

/** HTTP status codes for a file that is invalid, too large, of an unknown type, or can't be processed. */
const fileRefusals = [400, 413, 415, 422];

/** Takes photos and uploads them to the file server. */
@Injectable({ providedIn: 'root' })
export class PhotoService extends BackendService {
  private readonly camera = inject(CameraService);
  private readonly storage = inject(LocalStorageService);
  private readonly actionSheets = inject(ActionSheetController);
  private readonly commonService = inject(CommonService);

  /** Whether photos are disabled in the current project. */
  get noPermission(): boolean {
    return this.commonService.noPermission;
  }

  /** Lets the user choose where the picture comes from. Resolves to undefined if the user cancels. */
  async presentActionSheet(options?: PictureOptions): Promise<PhotoImage | undefined> {
    const sheet = await this.actionSheets.create({
      htmlAttributes: { 'aria-label': '添加图片' },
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

  /** Resolves to a scaled picture, or to undefined if the user cancels or the camera fails. */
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
      else console.warn('Taking a picture failed', error);
      return undefined;
    }
  }

  /** Returns an error message if there are too few or too many images, otherwise an empty string. */
  valid(images: PhotoImage[], { minLength = 1, maxLength = 4 }: UploadOptions = {}): string {
    if (this.noPermission) return '';
    if (images.length < minLength) return `至少上传${minLength}张图片`;
    if (images.length > maxLength) return `最多上传${maxLength}张图片`;
    return '';
  }

  /** Shows the error message of `valid` and rejects, if there is one. */
  async check(images: PhotoImage[], options?: UploadOptions): Promise<void> {
    const message = this.valid(images, options);
    if (!message) return;
    void this.basePageService.toast({ message });
    throw new Error(message);
  }

  /**
   * Uploads images and resolves to their URLs, in the order of the responses. Rejects if one upload fails. Images that
   * are already uploaded are not sent again.
   */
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

  /**
   * Uploads an image, given as data URL, and resolves to its new URL. Rejects with `RefusedPhoto` if trying again is
   * useless.
   */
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

  /** Creates the upload form for an image, given as data URL. */
  buildFormData(src: string, packageName: string): FormData {
    const form = new FormData();
    form.append('file', this.commonService.getBlobFromBase64(src), `${packageName}.jpeg`);
    form.append('packageName', packageName);
    form.append('access_token', this.state.token ?? '');
    return form;
  }
}
