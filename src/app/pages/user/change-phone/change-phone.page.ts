/*
 * Changes the phone number in two steps that share the inherited telphone, msgKey and captcha. The
 * first step checks the new number and requests a code, and the reply to that request fills
 * msgKey; the second sends number, key and code together. Both steps run through the same
 * OneAtATime. The signed-in user is updated locally only after the order is reported as done.
 */
import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { SmsCodePage } from '@app/pages/user/sms-code-page';
import { CommonService } from '@app/services/common.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { isSuccess } from '@app/services/request/reply-envelope';
import { User } from '@app/services/session/signed-in-state';
import { isPhoneNumber } from '@app/services/session/sms-code';
import { Stay } from '@app/services/stay';
import { Orders } from '@app/services/orders';

/** Form to change the phone number of the account, which is confirmed by an SMS code. */
@Component({
  selector: 'app-change-phone',
  templateUrl: 'change-phone.page.html',
  styleUrl: 'change-phone.page.scss',
  standalone: false,
})
export class ChangePhonePage extends SmsCodePage {
  /** Whether the form asks for the SMS code that was sent to the new number. */
  writeCaptcha = false;
  readonly working = new OneAtATime();
  private readonly orders = inject(Orders);
  private readonly commonService = inject(CommonService);
  private readonly stay = new Stay();

  get oldPhone(): string {
    return this.commonService.user.phone ?? '';
  }

  /**
   * Goes from local checks to the query for an existing account, then to the confirmation. An SMS
   * is requested only if all three pass.
   */
  next(): Promise<void> {
    return this.working.run(async () => {
      const { telphone } = this;
      const mistake = this.findProblem();
      if (mistake) return this.basePageService.incomplete(mistake);
      const known = await this.stay.during(this.userService.isExitUser({ phone: telphone }));
      // Success means that an account with this number was found, so the change stops here.
      if (isSuccess(known)) return void this.basePageService.toast({ message: '此号码已被注册' });
      const message = `我们将发送验证短信到这个号码：\n\n+86 ${telphone}`;
      if (!(await this.basePageService.confirm({ header: '确认手机号码', message, cssClass: 'lines' }))) return;
      this.writeCaptcha = true;
      this.onGetCaptcha();
    });
  }

  submit(): Promise<void> {
    return this.working.run(async () => {
      const { telphone: phone, msgKey: key, captcha } = this;
      const user = this.commonService.user as User;
      const request = this.userService.modifyUserPhone({ id: user.id, phone, key, captcha });
      const isDone = await this.orders.send(request, {
        done: '修改手机号成功',
        refused: '修改手机号失败',
        content: phone,
        isRepeatable: true,
        // Compares the ids, because the new number must belong to this user; finding just any
        // account with it proves nothing.
        arrived: () => this.userService.isExitUser({ phone }).pipe(map(({ obj }) => obj?.id === user.id)),
      });
      if (!isDone) return;
      this.hold(false);
      // Another user may be signed in after the wait, and that record must not be overwritten.
      if (this.commonService.user.id === user.id) void this.commonService.setUser({ ...user, phone });
    });
  }

  private findProblem(): string | undefined {
    if (!this.telphone) return '请填写手机号';
    if (!isPhoneNumber(this.telphone)) return '请填写正确的手机号';
    return this.telphone === this.oldPhone ? '请勿输入相同手机号码' : undefined;
  }
}
