import { Directive, inject } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { codeCountdown, isPhoneNumber } from '@app/services/session/sms-code';
import { holdWork } from '@app/services/unsaved-work';
import { UserService } from '@app/services/user.service';

/** Base class of the forms that are confirmed by an SMS code. */
@Directive()
export abstract class SmsCodePage {
  telphone = '';
  captcha = '';
  captchaname = '获取验证码';
  /** Seconds until another SMS code can be requested; -1 if it is possible now. */
  counter = -1;
  protected msgKey?: string;
  protected readonly userService = inject(UserService);
  protected readonly basePageService = inject(BasePageService);
  protected readonly hold = holdWork();

  onGetCaptcha(): void {
    if (!isPhoneNumber(this.telphone)) {
      void this.basePageService.toast({ message: this.telphone ? '请填写正确的手机号' : '请填写手机号' });
      return;
    }
    const countdown = codeCountdown().subscribe((seconds) => {
      this.counter = seconds;
      if (seconds === -1) this.captchaname = '重新获取';
    });
    this.userService.sendCaptcha(this.telphone).subscribe((reply) => {
      if (this.basePageService.accepted(reply, '短信验证码发送失败')) return void (this.msgKey = reply.object);
      countdown.unsubscribe();
      this.counter = -1;
    });
  }
}
