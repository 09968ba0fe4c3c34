import { Injectable, inject } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivate, CanMatch, RouterStateSnapshot } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, timeout } from 'rxjs';
import { LocalStorageService } from './platform/local-storage';
import { NetworkService } from './platform/network';
import { PhoneService } from './platform/phone';
import { StatusBarService } from './platform/status-bar';
import { AppInfo, quotedPieces } from './services/app-info';
import { SignedInState } from './services/session/signed-in-state';
import { UserService } from './services/user.service';
import { isOlder } from './services/version';

const guideKey = 'guide';
const longestWait = 1000;

/** Guard of the tabs. It first shows new guide slides, then the login screen if nobody is logged in. */
@Injectable({ providedIn: 'root' })
export class AuthGuard implements CanActivate, CanMatch {
  private readonly userService = inject(UserService);
  private readonly storage = inject(LocalStorageService);
  private readonly state = inject(SignedInState);
  private readonly phone = inject(PhoneService);
  private readonly network = inject(NetworkService);
  private readonly statusBar = inject(StatusBarService);
  private readonly navigation = inject(NavController);

  private guide?: AppInfo;
  /** Loads the guide when the app starts. Only the first navigation to the tabs waits for it. */
  private firstAnswer?: Promise<void> = this.readGuide();

  /** Called before the code of the tabs is loaded, so that it is only loaded for logged-in users. */
  canMatch(): boolean | Promise<boolean> {
    return !!this.state.token || this.canActivate();
  }

  async canActivate(_route?: ActivatedRouteSnapshot, state?: RouterStateSnapshot): Promise<boolean> {
    const slides = await this.newSlides();
    if (slides) {
      void this.navigation.navigateRoot(['/slider', { imgSrcs: slides }]);
      return false;
    }
    if (!this.state.token) {
      void this.navigation.navigateRoot('/login');
      return false;
    }
    if (/^\/tabs\/tab[1245]$/.test(state?.url ?? '')) void this.statusBar.overlay(true);
    return true;
  }

  getAppInfo(typeCode: string): Promise<AppInfo[]> {
    return firstValueFrom(this.userService.getAppInfo({ typeCode }).pipe(timeout(longestWait)));
  }

  getImgSrc(content: string): string[] {
    return quotedPieces(content).filter((piece) => /^http/i.test(piece));
  }

  /** Returns the images of the guide, unless this phone has already shown it. */
  private async newSlides(): Promise<string[] | undefined> {
    // Returning to the tabs must not wait: a guide that is loaded now is shown the next time.
    if (!this.firstAnswer) void this.readGuide();
    else if (this.network.connected) await this.firstAnswer;
    this.firstAnswer = undefined;
    const { content, appVersion } = this.guide ?? {};
    const shown = this.storage.get(guideKey);
    if (!content || (shown && !isOlder(shown, appVersion))) return undefined;
    this.storage.set(guideKey, String(appVersion));
    return this.getImgSrc(content);
  }

  private async readGuide(): Promise<void> {
    try {
      [this.guide] = await this.getAppInfo(this.phone.isIos ? 'GUIDE_IOS_PAGE' : 'GUIDE_ANDROID_PAGE');
    } catch {
      console.warn('The guide could not be loaded');
    }
  }
}
