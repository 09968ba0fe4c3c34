import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { onBrowserBack } from '@app/platform/browser-back';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from '@app/services/base-page.service';
import { CoversService } from '@app/services/covers.service';

const exitWindow = 2000;
/** Asked before the UI kit, which closes menus and overlays at 99 and 100. */
const beforeOverlays = 101;
const beforeScreens = 1;

/** The phone's back button, where it does not simply lead back. */
@Injectable({ providedIn: 'root' })
export class BackButtonService {
  /** Pressed once on the sign-in screen: pressed again, it ends the app. */
  backPressed = false;
  private readonly platform = inject(Platform);
  private readonly phone = inject(PhoneService);
  private readonly router = inject(Router);
  private readonly basePageService = inject(BasePageService);
  private readonly covers = inject(CoversService);

  watch(): void {
    const { backButton } = this.platform;
    // What a tap outside does not close, the back button does not close either, nor does it reach the screen below.
    backButton.subscribeWithPriority(beforeOverlays, (next) => {
      if (this.covers.shown.at(-1)?.backdropDismiss !== false) next();
    });
    backButton.subscribeWithPriority(beforeScreens, (next) => {
      if (/^\/login\b/.test(this.router.url)) this.leave();
      else next();
    });
    // A browser goes back first, below what is open over the screen: that is closed instead, as on a phone.
    onBrowserBack(() => {
      const top = this.covers.shown.at(-1);
      if (top?.backdropDismiss) void top.dismiss();
      return !!top;
    });
  }

  private leave(): void {
    if (this.backPressed) {
      void this.phone.exit();
      return;
    }
    this.backPressed = true;
    setTimeout(() => (this.backPressed = false), exitWindow);
    void this.basePageService.toast({ message: '再按一次退出程序' });
  }
}
