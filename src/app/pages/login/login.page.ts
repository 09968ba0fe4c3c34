/*
 * Signs a user in by password, by SMS code or through WeChat, and hands an accepted reply to the
 * session service. Entering the screen ends the existing session; after that, `loginType` decides
 * which fields count and which request the form sends. All three ways run inside the same
 * `signingIn` guard, while asking for an SMS code has a guard of its own. The key that comes with
 * an SMS code stays in the page and goes back to the server with the code. A WeChat account
 * without a linked user leads to the binding screen instead of a session.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { firstValueFrom } from 'rxjs';
import { ScrollFocusDirective } from '@app/components/ui/accessibility';
import { PasswordFieldComponent } from '@app/components/ui/password-field/password-field.component';
import { BadgeService } from '@app/platform/badge';
import { LocalStorageService } from '@app/platform/local-storage';
import { WeChatService } from '@app/platform/we-chat';
import { isSuccess } from '@app/services/request/reply-envelope';
import { BasePageService } from '@app/services/base-page.service';
import { LoginService } from '@app/services/session/login.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { SessionService } from '@app/services/session/session.service';
import { codeCountdown, isPhoneNumber } from '@app/services/session/sms-code';
import { SocketService } from '@app/services/session/socket.service';

/** The login screen. It is part of the initial download, so it imports only the components that it uses. */
@Component({
  selector: 'app-login',
  templateUrl: 'login.page.html',
  styleUrl: 'login.page.scss',
  imports: [IonContent, PasswordFieldComponent, ScrollFocusDirective],
})
export class LoginPage implements ViewWillEnter {
  loginType: 'password' | 'verificationCode' = 'password';
  login = { username: '', password: '' };
  signup = { telphone: '', captcha: '' };
  captchaName = '获取验证码';
  /** Seconds until another SMS code can be requested; -1 if it is possible now. */
  counter = -1;
  /** Whether the password is hidden, in spite of the name. */
  pwvisible = true;
  installed = false;
  readonly signingIn = new OneAtATime();
  readonly askingForCode = new OneAtATime();
  /**
   * Key from the last successful SMS request. It is undefined until a code has been requested.
   */
  private msgKey?: string;

  private readonly loginService = inject(LoginService);
  private readonly session = inject(SessionService);
  private readonly socketService = inject(SocketService);
  private readonly basePageService = inject(BasePageService);
  private readonly weChat = inject(WeChatService);
  private readonly storage = inject(LocalStorageService);
  private readonly badge = inject(BadgeService);
  private readonly router = inject(Router);

  /**
   * Checks only the fields of the chosen login type, so an empty `captcha` does not block a
   * password login. A user name with an empty password gives false.
   */
  get canLogin(): boolean {
    const fields = this.loginType === 'password' ? this.login : this.signup;
    return !this.signingIn.busy && Object.values(fields).every((value) => !!value);
  }

  /** Ends the session, and restores the last user name. Texts that the user has already entered stay. */
  async ionViewWillEnter(): Promise<void> {
    // `||=` fills only an empty field, and `?? ''` keeps it a string if nothing is stored. The
    // names are read before `forget`, so the form does not depend on what that call leaves behind.
    this.login.username ||= this.storage.get('username') ?? '';
    this.signup.telphone ||= this.storage.get('signupName') ?? '';
    this.session.forget();
    void this.badge.clear();
    this.socketService.webSocketClose();
    // Awaited last, so the old session and its socket are closed without waiting for this answer.
    this.installed = await this.weChat.isInstalled();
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
    // Both handlers return their promise, so the guard covers the request and also the sign-in
    // that follows it.
    return this.signingIn.run(() => (this.loginType === 'password' ? this.onLoginByPassword() : this.onLoginByCaptcha()));
  }

  async onGetCaptcha(): Promise<void> {
    const { telphone } = this.signup;
    // An empty field and a malformed number get different texts. Both end here, before any code is
    // requested.
    if (!isPhoneNumber(telphone)) {
      return this.basePageService.alert({ message: telphone ? '请填写正确的手机号' : '请填写手机号' });
    }
    await this.askingForCode.run(async () => {
      const reply = await firstValueFrom(this.loginService.sendCaptcha(telphone));
      // A refusal returns before the next two steps: the previous key stays, and no countdown
      // starts.
      if (!isSuccess(reply)) return this.basePageService.alert({ message: reply.msg || '短信验证码发送失败' });
      this.msgKey = reply.object;
      this.startCountdown();
    });
  }

  /** The form stays usable until WeChat responds, because WeChat may never respond. */
  async weChatAuth(): Promise<void> {
    // The block covers both the authorisation and the login, so a rejection in either ends as a
    // toast.
    try {
      const code = await this.weChat.authorise('snsapi_userinfo', `_${Date.now()}`);
      await this.signingIn.run(() => this.weChatLogin(code));
    } catch (error) {
      void this.basePageService.toast({ message: `出错了,${error instanceof Error ? error.message : String(error)}` });
    }
  }

  private async onLoginByPassword(): Promise<void> {
    const { username, password } = this.login;
    const request = this.loginService.login({ loginName: username, password, loginType: 1 });
    const reply = await this.basePageService.whileLoading(request, { message: 'Please wait...', duration: 8000 });
    // A successful status is not enough: a reply without a user also counts as a failed login. The
    // alert is returned, so the guard is held until its promise settles.
    if (!isSuccess(reply) || !reply.object?.user) return this.basePageService.alert({ message: reply.msg || '登录失败' });
    await this.session.signIn(reply.object, {
      current: 'user',
      liveChannel: true,
      remember: { key: 'username', value: username },
    });
  }

  private async onLoginByCaptcha(): Promise<void> {
    const { telphone: phone, captcha } = this.signup;
    const reply = await firstValueFrom(this.loginService.loginByCaptcha({ phone, captcha, key: this.msgKey }));
    if (!isSuccess(reply) || !reply.object?.user) {
      // Status 105 gives its own text. A status that is not listed, or none at all, falls back to
      // `reply.msg`, and an empty `msg` to the general text.
      const reasons: Record<number, string> = { 105: '验证码不对', 107: '手机号码不一致' };
      return void this.basePageService.toast({ message: reasons[reply.status ?? 0] ?? (reply.msg || '出错了，请重试') });
    }
    // `phone` was read before the request, so the remembered number is the one that was sent, even
    // if the field has been edited since.
    await this.session.signIn(reply.object, {
      current: 'project',
      liveChannel: false,
      remember: { key: 'signupName', value: phone },
    });
  }

  private async weChatLogin(code: string): Promise<void> {
    const request = this.loginService.loginByWeChat(code);
    const reply = await this.basePageService.whileLoading(request, { message: 'Please wait...', duration: 1000 });
    // Tested before the general check, because this reply has its own path. With an empty `msg`
    // there is no id for the route, so the reply is handled by the branches below.
    if (reply.status === 220 && reply.msg) {
      // The WeChat account is not linked to a user yet; `msg` contains its id.
      await this.router.navigate(['/binding', reply.msg]);
    } else if (!isSuccess(reply) || !reply.object?.user) {
      void this.basePageService.toast({ message: reply.msg || '登录失败' });
    } else {
      await this.session.signIn(reply.object, {
        current: 'project',
        liveChannel: true,
        remember: { key: 'signupName', value: this.signup.telphone },
      });
    }
  }

  private startCountdown(): void {
    codeCountdown().subscribe((seconds) => {
      this.counter = seconds;
      // -1 marks the end of the countdown. The label changes when the first countdown ends and
      // keeps that text during later ones.
      if (seconds === -1) this.captchaName = '重新获取';
    });
  }
}
