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

export interface SignInWay {
  /** What the reply makes current: its user, with his skin, or its project. */
  current: 'user' | 'project';
  liveChannel: boolean;
  /** What the user typed to sign in, offered again next time. */
  remember: { key: 'username' | 'signupName'; value: string };
}

/** The one way in and the one way out: every sign-in ends here, and every sign-out. */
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

  async signIn(result: LoginResult, { current, liveChannel, remember }: SignInWay): Promise<void> {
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

  /** The next user finds nothing of this one, and until he comes the phone gets no push either. */
  forget(): void {
    stateKeys.forEach((key) => this.commonService.clearData(key));
    void this.jpushService.setAlias();
  }

  /** In place of the sign-in screen, which would sign the user out if he went back to it. */
  private async goHomePage(): Promise<void> {
    await this.navigation.navigateRoot('/', { replaceUrl: true });
    this.eventsService.publish('home:refresh');
  }
}
