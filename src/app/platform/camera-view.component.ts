/*
 * Shows a live camera stream in a modal and returns one frame as a JPEG. The caller opens the
 * first stream with `openCamera` and hands it over; from then on, the component stops its tracks.
 * `stream` is set by `show` and cleared by `stop`, and `start` relies on it being empty.
 */
import { Component, ElementRef, HostListener, inject, Input, OnDestroy, OnInit, ViewChild } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { CameraRefused } from './camera';

type Facing = 'environment' | 'user';

/** Returns undefined if there is no usable camera. */
export async function openCamera(facing: Facing): Promise<MediaStream | undefined> {
  try {
    // `ideal` values are only preferences, so a device with just a front camera still gives a
    // stream.
    return await navigator.mediaDevices.getUserMedia({
      video: { facingMode: { ideal: facing }, width: { ideal: 2560 }, height: { ideal: 1920 } },
    });
  } catch (error) {
    // Only a refusal reaches the caller as an error. Other failures, even a missing
    // `mediaDevices`, count as no camera.
    if (error instanceof DOMException && error.name === 'NotAllowedError') throw new CameraRefused();
    return undefined;
  }
}

/** Camera screen for browsers; on phones, the native one is used. */
@Component({
  selector: 'app-camera-view',
  templateUrl: 'camera-view.component.html',
  styleUrl: 'camera-view.component.scss',
})
export class CameraViewComponent implements OnInit, OnDestroy {
  private readonly modals = inject(ModalController);

  @Input({ required: true }) stream?: MediaStream;
  @Input() quality = 80;
  /**
   * Static, because `ngOnInit` already needs the element.
   */
  @ViewChild('video', { static: true }) private readonly video!: ElementRef<HTMLVideoElement>;

  facing: Facing = 'environment';
  canSwitch = false;
  ready = false;
  private closed = false;

  async ngOnInit(): Promise<void> {
    this.show(this.stream);
    const devices = await navigator.mediaDevices.enumerateDevices();
    this.canSwitch = devices.filter((device) => device.kind === 'videoinput').length > 1;
  }

  ngOnDestroy(): void {
    this.closed = true;
    this.stop();
  }

  /** Turns the camera off while the app is in the background. */
  @HostListener('document:visibilitychange')
  async onVisibilityChange(): Promise<void> {
    if (document.visibilityState === 'hidden') {
      this.stop();
    } else {
      await this.start();
    }
  }

  async switchCamera(): Promise<void> {
    this.facing = this.facing === 'environment' ? 'user' : 'environment';
    // Must come before `start`, which discards the new stream while an old one is set.
    this.stop();
    await this.start();
  }

  async shoot(): Promise<void> {
    const video = this.video.nativeElement;
    const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight);
    canvas.getContext('2d')?.drawImage(video, 0, 0);
    video.pause();
    // The canvas expects 0 to 1, so 80 becomes 0.8.
    const picture = await canvas.convertToBlob({ type: 'image/jpeg', quality: this.quality / 100 });
    this.stop();
    await this.modals.dismiss(picture);
  }

  async close(): Promise<void> {
    this.stop();
    await this.modals.dismiss();
  }

  private async start(): Promise<void> {
    const stream = await openCamera(this.facing).catch(() => undefined);
    // During the wait, the screen may have been destroyed or another `start` may have finished.
    // The surplus stream must be stopped, or the camera would stay on.
    if (this.closed || this.stream) {
      stream?.getTracks().forEach((track) => track.stop());
    } else {
      this.show(stream);
    }
  }

  private show(stream: MediaStream | undefined): void {
    this.stream = stream;
    this.video.nativeElement.srcObject = stream ?? null;
  }

  private stop(): void {
    this.ready = false;
    this.stream?.getTracks().forEach((track) => track.stop());
    this.stream = undefined;
  }
}
