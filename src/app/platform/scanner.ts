import { Injectable, NgZone, OnDestroy, inject } from '@angular/core';
import { Observable, Subscriber, Subscription, firstValueFrom, fromEvent } from 'rxjs';

type CameraAccess = 'granted' | 'denied' | 'missing';

/**
 * Reads QR codes with the camera. Uses zxing because it was the only decoder tried that reads small, dim and tilted
 * labels. Each screen that scans provides its own instance.
 */
@Injectable()
export class Scanner implements OnDestroy {
  private readonly zone = inject(NgZone);
  /** Decoding can take longer than a frame, so it runs in a worker. */
  private readonly decoder = new Worker(new URL('./code-reader.worker', import.meta.url), { type: 'module' });
  /** Whether the flashlight is on. */
  lit = false;
  private video?: HTMLVideoElement;
  private track?: MediaStreamTrack;
  private visibility?: Subscription;

  constructor() {
    // By default, the decoder would download its WebAssembly file from the internet.
    this.decoder.postMessage(new URL('assets/zxing_reader.wasm', document.baseURI).href);
  }

  ngOnDestroy(): void {
    this.release();
    this.decoder.terminate();
  }

  /** Requests the camera and shows its picture in `video` until `release` is called. */
  async prepare(video: HTMLVideoElement): Promise<CameraAccess> {
    this.release();
    this.video = video;
    // Turns the camera off while the app is in the background.
    this.visibility = fromEvent(document, 'visibilitychange').subscribe(() => {
      if (document.hidden) this.stop();
      else void this.start(video);
    });
    return this.start(video);
  }

  /** Emits the text of the QR code in the middle of the picture, repeatedly while it is there. */
  scan(): Observable<string> {
    return new Observable((subscriber) => this.zone.runOutsideAngular(() => void this.readFrames(subscriber)));
  }

  /** Rejects if the camera has no flashlight. */
  async light(on: boolean): Promise<void> {
    const { torch } = (this.track?.getCapabilities() ?? {}) as { torch?: boolean };
    if (!torch) throw new Error('The camera has no flashlight');
    await this.track?.applyConstraints({ advanced: [{ torch: on } as MediaTrackConstraintSet] });
    this.lit = on;
  }

  release(): void {
    this.visibility?.unsubscribe();
    this.stop();
    this.video = undefined;
  }

  private async start(video: HTMLVideoElement): Promise<CameraAccess> {
    try {
      const stream = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: { ideal: 'environment' }, width: { ideal: 1920 } },
      });
      const [track] = stream.getVideoTracks();
      if (this.video !== video || this.track || document.hidden) {
        track.stop();
      } else {
        this.track = track;
        video.srcObject = stream;
      }
      return 'granted';
    } catch (error) {
      return error instanceof DOMException && error.name === 'NotAllowedError' ? 'denied' : 'missing';
    }
  }

  private stop(): void {
    this.track?.stop();
    this.track = undefined;
    this.lit = false;
    if (this.video) this.video.srcObject = null;
  }

  private async readFrames(subscriber: Subscriber<string>): Promise<void> {
    const { video } = this;
    if (!video || subscriber.closed) return;
    // The picture may no longer be available when it is read.
    const text = await this.read(video).catch(() => undefined);
    if (text) this.zone.run(() => subscriber.next(text));
    if (!subscriber.closed) video.requestVideoFrameCallback(() => void this.readFrames(subscriber));
  }

  /** Decodes the largest square in the middle of the visible part of the picture. */
  private async read(video: HTMLVideoElement): Promise<string | undefined> {
    const { videoWidth, videoHeight, clientWidth, clientHeight } = video;
    const side = Math.floor(Math.min(videoWidth, videoHeight, (videoHeight * clientWidth) / clientHeight));
    if (!side) return undefined;
    const picture = await createImageBitmap(video, (videoWidth - side) / 2, (videoHeight - side) / 2, side, side);
    const text = firstValueFrom(fromEvent<MessageEvent<string | undefined>>(this.decoder, 'message'));
    this.decoder.postMessage(picture, [picture]);
    return (await text).data;
  }
}
