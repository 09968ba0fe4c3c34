import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { onBrowserBack } from '@app/platform/browser-back';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from '@app/services/base-page.service';
import { CoversService } from '@app/services/covers.service';
import { LeaveQuestion } from '@app/services/leave-question';
import { ScreenStack } from '@app/services/screen-stack';
import { UnsavedWork } from '@app/services/unsaved-work';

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
  private readonly location = inject(Location);
  private readonly screens = inject(ScreenStack);
  private readonly work = inject(UnsavedWork);
  private readonly question = inject(LeaveQuestion);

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
    // A browser changes the URL first. The app stays on its screen while a dialog is open there, as on a phone.
    onBrowserBack(() => this.covers.goBack() || this.asksFirst());
  }

  /** Whether the URL to which a browser has gone back would close changes: their user is asked, and goes back if he agrees. */
  private asksFirst(): boolean {
    const closing = this.screens.closedBy(this.location.path());
    const changed = closing.findLast(({ element }) => this.work.isChangedIn(element));
    if (!changed) return false;
    void this.question.mayClose(changed.element).then((isGivenUp) => isGivenUp && this.basePageService.back());
    return true;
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
