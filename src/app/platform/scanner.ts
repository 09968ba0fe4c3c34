import { Injectable, NgZone, OnDestroy, inject } from '@angular/core';
import { Observable, Subscriber, Subscription, firstValueFrom, fromEvent } from 'rxjs';

export type CameraAccess = 'granted' | 'denied' | 'missing';

/**
 * Reads QR codes with the camera. Of the decoders that were tried this one alone still reads labels that are small, dim and
 * held at an angle; where browsers have one of their own, it differs from phone to phone. Each screen that scans provides a
 * scanner of its own.
 */
@Injectable()
export class Scanner implements OnDestroy {
  private readonly zone = inject(NgZone);
  /** On a slow phone a look at a picture takes longer than a frame. */
  private readonly decoder = new Worker(new URL('./code-reader.worker', import.meta.url), { type: 'module' });
  /** Whether the camera's light is on. */
  lit = false;
  private video?: HTMLVideoElement;
  private track?: MediaStreamTrack;
  private visibility?: Subscription;

  constructor() {
    // By itself the decoder would fetch its core from the web.
    this.decoder.postMessage(new URL('assets/zxing_reader.wasm', document.baseURI).href);
  }

  ngOnDestroy(): void {
    this.release();
    this.decoder.terminate();
  }

  /** Asks for the camera, and shows its picture in `video` until it is released. */
  async prepare(video: HTMLVideoElement): Promise<CameraAccess> {
    this.release();
    this.video = video;
    // A phone sends its app to sleep with the camera: the light must not stay on behind it.
    this.visibility = fromEvent(document, 'visibilitychange').subscribe(() => {
      if (document.hidden) this.stop();
      else void this.start(video);
    });
    return this.start(video);
  }

  /** The texts of the codes that are held into the middle of the picture, as long as they are. */
  scan(): Observable<string> {
    return new Observable((taker) => this.zone.runOutsideAngular(() => void this.look(taker)));
  }

  /** Fails where the camera has no light. */
  async light(on: boolean): Promise<void> {
    const { torch } = (this.track?.getCapabilities() ?? {}) as { torch?: boolean };
    if (!torch) throw new Error('The camera has no light');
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

  private async look(taker: Subscriber<string>): Promise<void> {
    const { video } = this;
    if (!video || taker.closed) return;
    // The picture may be gone by the time that it is looked at.
    const text = await this.read(video).catch(() => undefined);
    if (text) this.zone.run(() => taker.next(text));
    if (!taker.closed) video.requestVideoFrameCallback(() => void this.look(taker));
  }

  /** Looks at the square in the middle that is as wide as the screen shows the picture. */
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
