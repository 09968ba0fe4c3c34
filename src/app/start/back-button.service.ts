import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { onBrowserBack } from '@app/platform/browser-back';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from '@app/services/base-page.service';
import { OpenDialogs } from '@app/services/open-dialogs';
import { LeaveQuestion } from '@app/services/leave-question';
import { ScreenStack } from '@app/services/screen-stack';
import { UnsavedWork } from '@app/services/unsaved-work';

const exitWindow = 2000;
/** Higher than the priorities 99 and 100 of Ionic's handlers, which close menus and overlays. */
const beforeOverlays = 101;
const beforeScreens = 1;

/** Handles the phone's back button on the login screen, and while dialogs or forms with changes are open. */
@Injectable({ providedIn: 'root' })
export class BackButtonService {
  /** Whether the back button was just pressed on the login screen. Pressing it again closes the app. */
  backPressed = false;
  private readonly platform = inject(Platform);
  private readonly phone = inject(PhoneService);
  private readonly router = inject(Router);
  private readonly basePageService = inject(BasePageService);
  private readonly dialogs = inject(OpenDialogs);
  private readonly location = inject(Location);
  private readonly screens = inject(ScreenStack);
  private readonly work = inject(UnsavedWork);
  private readonly question = inject(LeaveQuestion);

  watch(): void {
    const { backButton } = this.platform;
    // If a tap outside does not close the top dialog, the back button does nothing.
    backButton.subscribeWithPriority(beforeOverlays, (next) => {
      if (this.dialogs.shown.at(-1)?.backdropDismiss !== false) next();
    });
    backButton.subscribeWithPriority(beforeScreens, (next) => {
      if (/^\/login\b/.test(this.router.url)) this.leave();
      else next();
    });
    // In a browser, the URL has already changed. If the callback returns true, the app stays on the screen.
    onBrowserBack(() => this.dialogs.goBack() || this.asksFirst());
  }

  /**
   * Whether the browser has gone back from a form with changes. If so, asks whether to discard them and close the form.
   */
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
