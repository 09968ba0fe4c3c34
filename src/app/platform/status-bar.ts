import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { StatusBarPlugin } from '@capacitor/status-bar';

/** The phone's status bar. Errors are only logged, because the app works without changes to the status bar. */
@Injectable({ providedIn: 'root' })
export class StatusBarService {
  /** Sets whether the page extends below the status bar. */
  overlay(on: boolean): Promise<void> {
    return this.change((bar) => bar.setOverlaysWebView({ overlay: on }));
  }

  defaultStyle(): Promise<void> {
    return this.change((bar, { Default }) => bar.setStyle({ style: Default }));
  }

  background(colour: string): Promise<void> {
    return this.change((bar) => bar.setBackgroundColor({ color: colour }));
  }

  private async change(
    step: (bar: StatusBarPlugin, style: typeof import('@capacitor/status-bar').Style) => Promise<void>,
  ): Promise<void> {
    if (!Capacitor.isNativePlatform()) {
      return;
    }
    try {
      const { StatusBar, Style } = await import('@capacitor/status-bar');
      await step(StatusBar, Style);
    } catch (error) {
      console.warn('The status bar could not be changed', error);
    }
  }
}
