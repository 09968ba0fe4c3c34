/*
 * Shows a picture over the app and counts down from 4, one step per second, starting when the view
 * has fully appeared. The overlay is dismissed at 0, or earlier through close().
 */
import { Component, Input, OnDestroy, inject } from '@angular/core';
import type { ViewDidEnter } from '@ionic/angular';
import { IonModalToken } from '@ionic/angular/ion-modal-token';

@Component({ selector: 'app-ad', templateUrl: 'ad.component.html', styleUrl: 'ad.component.scss' })
export class AdComponent implements ViewDidEnter, OnDestroy {
  @Input() img = '';
  /** Remaining seconds. */
  time = 4;
  private timer?: ReturnType<typeof setInterval>;
  // Needed to close this overlay even if another one is open above it.
  private readonly overlay = inject(IonModalToken);

  ionViewDidEnter(): void {
    this.timer = setInterval(() => {
      this.time--;
      if (this.time <= 0) this.close();
    }, 1000);
  }

  ngOnDestroy(): void {
    // The overlay can also go away without close(), and the interval would then keep running.
    clearInterval(this.timer);
  }

  close(): void {
    clearInterval(this.timer);
    void this.overlay.dismiss();
  }
}
