import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

const allowed = ['http:', 'https:', 'tel:', 'mailto:', 'itms-apps:'];

@Injectable({ providedIn: 'root' })
export class BrowserService {
  /** Leaves the app: the system browser, the telephone, the mail program or the store. */
  async open(address: string): Promise<void> {
    if (!this.isAllowed(address)) {
      return;
    }
    if (Capacitor.isNativePlatform()) {
      const { AppLauncher } = await import('@capacitor/app-launcher');
      await AppLauncher.openUrl({ url: address });
    } else {
      window.open(address, '_blank', 'noopener');
    }
  }

  /** Shows a web page over the app. */
  async openInApp(address: string): Promise<void> {
    if (!this.isAllowed(address)) {
      return;
    }
    if (Capacitor.isNativePlatform()) {
      const { Browser } = await import('@capacitor/browser');
      await Browser.open({ url: address });
    } else {
      window.open(address, '_blank', 'noopener');
    }
  }

  private isAllowed(address: string): boolean {
    return URL.canParse(address) && allowed.includes(new URL(address).protocol);
  }
}
