import { Injectable, inject } from '@angular/core';
import { isSuccess } from '@app/services/request/reply-envelope';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { withoutOwnFields } from '@app/services/scanned-code';
import { UnsavedWork } from '@app/services/unsaved-work';

/** Logs the user in on a computer that shows a login QR code. */
@Injectable({ providedIn: 'root' })
export class PcLoginService {
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly work = inject(UnsavedWork);

  /** Asks for confirmation, because a QR code, tag or link may be forged. */
  async login(code: string): Promise<void> {
    if (!(await this.basePageService.confirm({ message: '是否允许在电脑上登录您的账号？' }))) return;
    const request = this.commonService.pcLogin(withoutOwnFields(this.commonService.getRequest(code)));
    const reply = await this.basePageService.whileLoading(request, { message: '正在处理，请稍候...' });
    if (!isSuccess(reply)) return this.basePageService.toast({ message: '没有查询到相关信息' });
    void this.basePageService.toast({ message: '登录成功' });
    if (!this.work.exists) await this.basePageService.go('/tabs/tab1');
  }
}
