/*
 * Controls the splash screen, the orientation and the space for the keyboard; the first and second
 * do nothing in a browser.
 */
import { Injectable, NgZone, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';

@Injectable({ providedIn: 'root' })
export class ScreenService {
  private readonly zone = inject(NgZone);

  async hideSplash(): Promise<void> {
    if (Capacitor.isNativePlatform()) {
      const { SplashScreen } = await import('@capacitor/splash-screen');
      await SplashScreen.hide();
    }
  }

  /**
   * Sets the CSS variable `--keyboard` to the height that the keyboard covers, which is 0 on phones that shrink the
   * page instead.
   */
  followKeyboard(): void {
    const { visualViewport: seen } = window;
    const measure = () => {
      // With an inner height of 800, a visible height of 500 and an offset of 20, 280 pixels are
      // covered.
      const covered = window.innerHeight - (seen!.height + seen!.offsetTop);
      document.documentElement.style.setProperty('--keyboard', `${Math.max(0, Math.round(covered))}px`);
    };
    // Scrolling fires often and needs no change detection. Without `visualViewport`, `measure` is
    // never registered, so `seen!` holds.
    this.zone.runOutsideAngular(() => ['resize', 'scroll'].forEach((name) => seen?.addEventListener(name, measure)));
  }

  async lockPortrait(): Promise<void> {
    if (Capacitor.isNativePlatform()) {
      const { ScreenOrientation } = await import('@capacitor/screen-orientation');
      await ScreenOrientation.lock({ orientation: 'portrait' });
    }
  }
}
