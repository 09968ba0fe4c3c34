/*
 * Gets one picture as a blob: from the native plugin on phones, otherwise from a live stream or a
 * file input. The file input serves the library and also steps in when no stream can be opened.
 */
import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { ModalController } from '@ionic/angular/modal-controller';

export type PictureSource = 'camera' | 'library';

/** The user denied access to the camera or the photo library. */
export class CameraRefused extends Error {}

@Injectable({ providedIn: 'root' })
export class CameraService {
  private readonly modals = inject(ModalController);

  /** Returns undefined if the user cancels. `quality` is from 0 to 100. */
  takePicture(source: PictureSource, quality: number): Promise<Blob | undefined> {
    if (Capacitor.isNativePlatform()) {
      return this.takeOnPhone(source, quality);
    }
    return source === 'camera' ? this.takeFromStream(quality) : chooseFile();
  }

  private async takeOnPhone(source: PictureSource, quality: number): Promise<Blob | undefined> {
    const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera');
    try {
      const photo = await Camera.getPhoto({
        source: source === 'camera' ? CameraSource.Camera : CameraSource.Photos,
        quality,
        resultType: CameraResultType.Uri,
        correctOrientation: true,
        saveToGallery: false,
      });
      // `webPath` is a URL that the web view can load, so `fetch` can read the file.
      return (await fetch(photo.webPath!)).blob();
    } catch (error) {
      // The plugin reports cancelling as an error, which is recognised only by its message.
      if (error instanceof Error && /cancel/i.test(error.message)) {
        return undefined;
      }
      throw error instanceof Error && /denied/i.test(error.message) ? new CameraRefused() : error;
    }
  }

  private async takeFromStream(quality: number): Promise<Blob | undefined> {
    const { CameraViewComponent, openCamera } = await import('./camera-view.component');
    // Opened before the modal, so that a refusal or a missing camera doesn't leave an empty camera
    // screen.
    const stream = await openCamera('environment');
    if (!stream) {
      return chooseFile('environment');
    }
    const view = await this.modals.create({
      component: CameraViewComponent,
      componentProps: { stream, quality },
      cssClass: 'camera-view',
      htmlAttributes: { 'aria-label': '拍照' },
    });
    await view.present();
    // The data is undefined if the view was closed without a picture.
    return (await view.onDidDismiss<Blob>()).data;
  }
}

function chooseFile(capture?: string): Promise<Blob | undefined> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  // Asks mobile browsers to open the camera instead of the file list.
  if (capture) {
    input.setAttribute('capture', capture);
  }
  return new Promise((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0]));
    // Without this, cancelling would leave the promise pending.
    input.addEventListener('cancel', () => resolve(undefined));
    // Browsers open the chooser only shortly after a user action, so long waits before this call
    // can block it.
    input.click();
  });
}
