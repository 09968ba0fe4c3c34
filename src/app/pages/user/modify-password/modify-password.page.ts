import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { isSuccess } from '@app/services/request/reply-envelope';
import { LoginService } from '@app/services/session/login.service';
import { SessionService } from '@app/services/session/session.service';
import { PasswordChangeRequest } from '@app/services/user.service';
import { SmsCodePage } from '@app/pages/user/sms-code-page';
import { Orders } from '@app/services/orders';

/** 6 to 18 characters, with at least one lower-case letter, one upper-case letter and one digit. */
const isValidPass = (password: string) => /^(?=.*[a-z])(?=.*[A-Z])(?=.*[0-9]).{6,18}$/s.test(password);

/** Form to set a new password. Without a login, a phone number identifies the user. */
@Component({
  selector: 'app-modify-password',
  templateUrl: 'modify-password.page.html',
  styleUrl: 'modify-password.page.scss',
  standalone: false,
})
export class ModifyPasswordPage extends SmsCodePage {
  /** 0 if the user is logged in. Any other value means a forgotten password. */
  readonly modifyType = (inject(ActivatedRoute).snapshot.queryParams['type'] as string | undefined) || 0;
  readonly title = this.modifyType ? '忘记密码' : '修改密码';
  readonly userId?: number;
  password = '';
  confirmPassword = '';
  pwvisible1 = false;
  pwvisible2 = false;
  readonly saving = new OneAtATime();
  private readonly orders = inject(Orders);
  private readonly session = inject(SessionService);
  private readonly loginService = inject(LoginService);

  constructor() {
    super();
    if (this.modifyType) return;
    const { id, phone = '' } = inject(CommonService).user;
    this.userId = id;
    this.telphone = phone;
  }

  submit(): Promise<void> {
    return this.saving.run(async () => {
      const mistake = this.findProblem();
      if (mistake) return this.basePageService.incomplete(mistake);
      const { telphone: loginName, password } = this;
      const isDone = await this.orders.send(this.userService.modifyUserPassword(this.request()), {
        done: '修改密码成功',
        refused: '修改密码失败',
        content: password,
        // An SMS code is valid only once, so the backend rejects a repeated request.
        isRepeatable: true,
        arrived: () => this.loginService.login({ loginName, password, loginType: 1 }).pipe(map(isSuccess)),
      });
      if (isDone) await this.session.signOut();
    });
  }

  private findProblem(): string | undefined {
    if (!this.captcha) return '请输入验证码';
    if (!isValidPass(this.password)) return '请输入正确密码';
    return this.password === this.confirmPassword ? undefined : '两次密码不一样';
  }

  private request(): PasswordChangeRequest {
    const { password, msgKey: key, captcha, userId: id, telphone: phone } = this;
    return { password, key, captcha, ...(this.modifyType ? { phone } : { id }) };
  }
}
