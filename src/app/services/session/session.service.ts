import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { BadgeService } from '@app/platform/badge';
import { LocalStorageService } from '@app/platform/local-storage';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { JpushService } from './jpush.service';
import { LoginResult, LoginService } from './login.service';
import { stateKeys } from './signed-in-state';
import { SocketService } from './socket.service';

export interface SignInOptions {
  /** The part of the response to apply: the user with the selected theme, or the project. */
  current: 'user' | 'project';
  liveChannel: boolean;
  /** The login name to fill in next time. */
  remember: { key: 'username' | 'signupName'; value: string };
}

/** Logs users in and out, for all login methods. */
@Injectable({ providedIn: 'root' })
export class SessionService {
  private readonly loginService = inject(LoginService);
  private readonly commonService = inject(CommonService);
  private readonly eventsService = inject(EventsService);
  private readonly socketService = inject(SocketService);
  private readonly jpushService = inject(JpushService);
  private readonly basePageService = inject(BasePageService);
  private readonly storage = inject(LocalStorageService);
  private readonly badge = inject(BadgeService);
  private readonly navigation = inject(NavController);

  async signIn(result: LoginResult, { current, liveChannel, remember }: SignInOptions): Promise<void> {
    this.loginService.loginSetStorage(result);
    this.storage.set('needExTip', 'true');
    this.storage.remove('isExperience');
    this.storage.set(remember.key, remember.value);
    if (current === 'user') void this.commonService.setUser(result.user);
    else if (result.project) this.commonService.setProject(result.project);
    if (liveChannel) this.socketService.register(result.user);
    setTimeout(() => void this.jpushService.notiftiSet(), 1000);
    await this.goHomePage();
  }

  async signOut(): Promise<void> {
    this.basePageService.hideStatusBar();
    this.forget();
    void this.badge.clear();
    await this.navigation.navigateRoot('/login');
  }

  /** Deletes the user's data from the phone, and stops push notifications. */
  forget(): void {
    stateKeys.forEach((key) => this.commonService.clearData(key));
    void this.jpushService.setAlias();
  }

  /** Replaces the login screen in the history, because going back to it would log the user out. */
  private async goHomePage(): Promise<void> {
    await this.navigation.navigateRoot('/', { replaceUrl: true });
    this.eventsService.publish('home:refresh');
  }
}
