import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { KeyValueStore } from '@app/platform/key-value-store';
import { PhoneService } from '@app/platform/phone';
import { PushService } from '@app/platform/push';
import { CommonService } from '@app/services/common.service';
import { HiddenDialogs } from '@app/services/hidden-dialogs';
import { ScreenStack } from '@app/services/screen-stack';
import { UnsavedWork } from '@app/services/unsaved-work';
import { DoNotDisturb, hoursOf, quietHours } from './quiet-hours';

export const doNotDisturbKey = 'notifi';
const aliasSequence = 1;

/** Turns on push notifications for the current user, except in the quiet hours. */
@Injectable({ providedIn: 'root' })
export class JpushService {
  private timer?: ReturnType<typeof setTimeout>;
  /** Whether the app has turned off push notifications because of the quiet hours. */
  private isQuiet = false;
  private isInBackground = false;
  private readonly push = inject(PushService);
  private readonly phone = inject(PhoneService);
  private readonly store = inject(KeyValueStore);
  private readonly commonService = inject(CommonService);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);
  private readonly screens = inject(ScreenStack);
  private readonly dialogs = inject(HiddenDialogs);
  private readonly work = inject(UnsavedWork);

  async initJpush(): Promise<void> {
    if (!this.phone.isNative) return;
    try {
      this.push.registered.subscribe(() => void this.notiftiSet());
      this.push.opened.subscribe(() => void this.showMessages());
      // Ends the quiet hours when the app goes to the background, because no timer could end them there.
      this.phone.paused.subscribe(() => {
        this.isInBackground = true;
        clearTimeout(this.timer);
        if (this.isQuiet) void this.setAlias();
      });
      this.phone.resumed.subscribe(() => {
        this.isInBackground = false;
        void this.notiftiSet();
      });
      await this.push.init();
    } catch (error) {
      console.warn('Push could not start', error);
    }
  }

  private async showMessages(): Promise<void> {
    await this.dialogs.closeOrHide();
    const isOpened = await (this.work.exists
      ? this.navigation.navigateForward('/message-center')
      : this.router.navigateByUrl('/tabs/tab4'));
    // The router ignores navigation to the current URL.
    if (!isOpened) this.screens.reenterScreen();
  }

  /** Turns on push notifications for the current user, or turns them off if nobody is logged in. */
  async setAlias(): Promise<void> {
    if (!this.phone.isNative) return;
    const { id } = this.commonService.user;
    if (!id) return this.stopPush();
    await this.callEach(
      () => this.push.resume(),
      () => this.push.setAlias(aliasSequence, String(id)),
    );
  }

  async stopPush(): Promise<void> {
    if (!this.phone.isNative) return;
    await this.callEach(
      () => this.push.deleteAlias(aliasSequence),
      () => this.push.stop(),
    );
  }

  async clearAllNotification(): Promise<void> {
    if (this.phone.isNative) await this.push.clearAllNotifications();
  }

  /** The stored settings, unless another user of this phone saved them. */
  async doNotDisturb(): Promise<DoNotDisturb | undefined> {
    const settings = await this.store.get<DoNotDisturb>(doNotDisturbKey).catch(() => undefined);
    return settings?.userId === this.commonService.user.id ? settings : undefined;
  }

  /**
   * Sets the quiet hours on the phone. If the phone does not support them, the app turns push notifications off and on
   * itself.
   */
  async notiftiSet(): Promise<void> {
    if (!this.phone.isNative) return;
    const settings = await this.doNotDisturb();
    clearTimeout(this.timer);
    const quiet = settings?.notDisturb ? quietHours(new Date(), settings) : undefined;
    const isKept = await this.push.setQuietHours(quiet && hoursOf(settings!));
    this.isQuiet = !isKept && !this.isInBackground && !!quiet?.now;
    await (this.isQuiet ? this.stopPush() : this.setAlias());
    if (quiet && !isKept) this.timer = setTimeout(() => void this.notiftiSet(), quiet.change.getTime() - Date.now());
  }

  /** Calls the push service several times, even if one of the calls fails. */
  private async callEach(...calls: (() => Promise<void>)[]): Promise<void> {
    for (const call of calls) await call().catch((error: unknown) => console.warn('The push service failed', error));
  }
}
