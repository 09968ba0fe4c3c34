import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

const allowed = ['http:', 'https:', 'tel:', 'mailto:', 'itms-apps:'];

@Injectable({ providedIn: 'root' })
export class BrowserService {
  /** Opens a URL outside the app: in the browser, the dialler, the mail app or the app store. */
  async open(address: string): Promise<void> {
    if (!URL.canParse(address) || !allowed.includes(new URL(address).protocol)) {
      return;
    }
    if (Capacitor.isNativePlatform()) {
      const { AppLauncher } = await import('@capacitor/app-launcher');
      await AppLauncher.openUrl({ url: address });
    } else {
      window.open(address, '_blank', 'noopener');
    }
  }

  /** Opens a web page in the in-app browser, which can't handle `tel:` and `mailto:` links. */
  async openInApp(address: string): Promise<void> {
    if (!Capacitor.isNativePlatform() || !/^https?:/i.test(address)) {
      return this.open(address);
    }
    const { Browser } = await import('@capacitor/browser');
    await Browser.open({ url: address });
  }
}
