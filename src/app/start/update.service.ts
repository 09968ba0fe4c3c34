/*
 * Compares the app's version with the latest one published for the platform and opens a dialog if
 * the app is older. The check ends silently if there is no entry or no version number. Otherwise
 * it waits, possibly for a long time, until the router is at a start screen.
 */
import { Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom, startWith } from 'rxjs';
import { environment } from '../../environments/environment';
import { PhoneService } from '@app/platform/phone';
import { OverlayService } from '@app/services/overlay.service';
import { UserService } from '@app/services/user.service';
import { isOlder } from '@app/services/version';
import { isAtStart } from './at-start';

/** Offers a newer version of the app, if there is one for this platform. */
@Injectable({ providedIn: 'root' })
export class UpdateService {
  private readonly userService = inject(UserService);
  private readonly phone = inject(PhoneService);
  private readonly router = inject(Router);
  private readonly overlays = inject(OverlayService);

  async checkVersion(): Promise<void> {
    const versions = await firstValueFrom(this.userService.getAppVersionList({ orderCols: ['createTime'], orderDesc: true }));
    // The list is requested newest first, so the first entry of the right type is the latest. iOS
    // has type 2, and every other platform counts as type 1.
    const latest = versions.find(({ type }) => type === (this.phone.isIos ? 2 : 1));
    if (!latest?.versionNum || !isOlder(environment.version, latest.versionNum)) return;
    // The offer must not cover an alarm that a notification has opened.
    const shown = this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(undefined),
    );
    // `startWith` causes a check of the current screen at once. Without it, a user who is already
    // at the start would get the offer only after another navigation.
    await firstValueFrom(shown.pipe(filter(() => isAtStart(this.router))));
    await this.openUpdate(latest.versionNum, latest.updateContent ?? '');
  }

  private async openUpdate(version: string, content: string): Promise<void> {
    const { UpdateComponent } = await import('./update.component');
    await this.overlays.modal(UpdateComponent, { version, content }, { cssClass: 'ui-dialog' });
  }
}
