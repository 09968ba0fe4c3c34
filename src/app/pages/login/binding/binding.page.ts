import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { isSuccess } from '@app/services/request/reply-envelope';
import { BasePageService } from '@app/services/base-page.service';
import { LoginService } from '@app/services/session/login.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { SessionService } from '@app/services/session/session.service';
import { isPhoneNumber } from '@app/services/session/sms-code';

/** Form after the first login with WeChat, which links the WeChat account to the user with this phone number. */
@Component({ selector: 'app-binding', templateUrl: 'binding.page.html', styleUrl: 'binding.page.scss', standalone: false })
export class BindingPage {
  readonly signup = { openid: inject(ActivatedRoute).snapshot.params['id'] as string, phone: '' };
  readonly signingIn = new OneAtATime();
  private readonly loginService = inject(LoginService);
  private readonly session = inject(SessionService);
  private readonly basePageService = inject(BasePageService);

  async bindTelphone(): Promise<void> {
    const { phone } = this.signup;
    if (!isPhoneNumber(phone)) {
      return this.basePageService.toast({ message: phone ? '请输入正确的手机号' : '请输入手机号' });
    }
    await this.signingIn.run(async () => {
      const request = this.loginService.loginWeChatBindUser(this.signup);
      const reply = await this.basePageService.whileLoading(request, { message: 'Please wait...', duration: 8000 });
      if (!isSuccess(reply) || !reply.object?.user) {
        void this.basePageService.toast({ message: reply.msg || '登录失败' });
        return;
      }
      await this.session.signIn(reply.object, {
        current: 'user',
        liveChannel: true,
        remember: { key: 'signupName', value: phone },
      });
    });
  }
}
