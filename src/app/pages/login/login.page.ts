import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { firstValueFrom } from 'rxjs';
import { BadgeService } from '../../platform/badge';
import { LocalStorageService } from '../../platform/local-storage';
import { WeChatService } from '../../platform/we-chat';
import { isSuccess } from '../../services/backend/reply-envelope';
import { BasePageService } from '../../services/base-page.service';
import { LoginService } from '../../services/login.service';
import { OneAtATime } from '../../services/one-at-a-time';
import { SessionService } from '../../services/session.service';
import { SocketService } from '../../services/socket.service';

const isPhoneNumber = (text: string) => /^1[0-9]{10}$/.test(text);

@Component({ selector: 'app-login', templateUrl: 'login.page.html', styleUrl: 'login.page.scss', standalone: false })
export class LoginPage implements ViewWillEnter, ViewDidEnter {
  loginType: 'password' | 'verificationCode' = 'password';
  login = { username: '', password: '' };
  signup = { telephone: '', captcha: '' };
  captchaName = '获取验证码';
  /** Seconds until another code can be asked for, -1 when it can be now. */
  counter = -1;
  /** The password is masked. */
  pwvisible = true;
  installed = false;
  readonly submission = new OneAtATime();
  private msgKey?: string;
  private countdown?: ReturnType<typeof setInterval>;

  private readonly loginService = inject(LoginService);
  private readonly session = inject(SessionService);
  private readonly socketService = inject(SocketService);
  private readonly basePageService = inject(BasePageService);
  private readonly weChat = inject(WeChatService);
  private readonly storage = inject(LocalStorageService);
  private readonly badge = inject(BadgeService);
  private readonly router = inject(Router);

  get canLogin(): boolean {
    const fields = this.loginType === 'password' ? this.login : this.signup;
    return !this.submission.busy && Object.values(fields).every((value) => !!value);
  }

  async ionViewWillEnter(): Promise<void> {
    this.installed = await this.weChat.isInstalled();
  }

  ionViewDidEnter(): void {
    this.login.username = this.storage.get('username') ?? '';
    this.signup.telephone = this.storage.get('signupName') ?? '';
    this.session.forget('token', 'projectId', 'user');
    void this.badge.clear();
    this.socketService.webSocketClose();
  }

  clearPassword(): void {
    this.login.password = '';
  }

  verificaLogin(): void {
    this.loginType = 'verificationCode';
  }

  passwordLogin(): void {
    this.loginType = 'password';
  }

  onRetrievePassword(): void {
    void this.router.navigate(['/modify-password'], { queryParams: { type: 1 } });
    this.basePageService.hideStatusBar();
  }

  onLogin(): Promise<void> {
    return this.submission.run(() => (this.loginType === 'password' ? this.onLoginByPassword() : this.onLoginByCaptcha()));
  }

  async onGetCaptcha(): Promise<void> {
    const { telephone } = this.signup;
    if (!isPhoneNumber(telephone)) {
      return this.basePageService.alert({ message: telephone ? '请填写正确的手机号' : '请填写手机号' });
    }
    await this.submission.run(async () => {
      const reply = await firstValueFrom(this.loginService.sendCaptcha(telephone));
      if (!isSuccess(reply)) return this.basePageService.alert({ message: '短信验证码发送失败' });
      this.msgKey = reply.object;
      this.startCountdown();
    });
  }

  weChatAuth(): Promise<void> {
    return this.submission.run(async () => {
      try {
        await this.weChatLogin(await this.weChat.authorise('snsapi_userinfo', `_${Date.now()}`));
      } catch (error) {
        void this.basePageService.toast({ message: `出错了,${error instanceof Error ? error.message : String(error)}` });
      }
    });
  }

  private async onLoginByPassword(): Promise<void> {
    const { username, password } = this.login;
    const loading = await this.basePageService.loading({ message: 'Please wait...', duration: 8000 });
    const reply = await firstValueFrom(this.loginService.login({ loginName: username, password, loginType: 1 }));
    void loading.dismiss();
    if (!isSuccess(reply) || !reply.object?.user) return this.basePageService.alert({ message: reply.msg || '登录失败' });
    await this.session.signIn(reply.object, {
      current: 'user',
      liveChannel: true,
      remember: { key: 'username', value: username },
    });
  }

  private async onLoginByCaptcha(): Promise<void> {
    const { telephone: phone, captcha } = this.signup;
    const reply = await firstValueFrom(this.loginService.loginByCaptcha({ phone, captcha, key: this.msgKey }));
    if (!isSuccess(reply) || !reply.object?.user) {
      const reasons: Record<number, string> = { 105: '验证码不对', 107: '手机号码不一致' };
      return this.basePageService.toast({ message: reasons[reply.status ?? 0] ?? '出错了，请重试' });
    }
    await this.session.signIn(reply.object, {
      current: 'project',
      liveChannel: false,
      remember: { key: 'signupName', value: phone },
    });
  }

  private async weChatLogin(code: string): Promise<void> {
    const loading = await this.basePageService.loading({ message: 'Please wait...' });
    const reply = await firstValueFrom(this.loginService.loginByWeChat(code));
    if (reply.status === 220) {
      // The account belongs to no user yet; the message is its id.
      await this.router.navigate(['/binding', reply.msg]);
    } else if (!isSuccess(reply) || !reply.object?.user) {
      if (reply.msg) void this.basePageService.toast({ message: reply.msg });
    } else {
      await this.session.signIn(reply.object, {
        current: 'project',
        liveChannel: true,
        remember: { key: 'signupName', value: this.signup.telephone },
      });
    }
    await loading.dismiss();
  }

  private startCountdown(): void {
    clearInterval(this.countdown);
    this.counter = 60;
    this.countdown = setInterval(() => {
      this.counter--;
      if (this.counter >= 0) return;
      this.captchaName = '重新获取';
      clearInterval(this.countdown);
    }, 1000);
  }
}
