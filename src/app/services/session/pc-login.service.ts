import { Injectable, inject } from '@angular/core';
import { isSuccess } from '@app/services/request/reply-envelope';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';

/** Signs the user in on the computer whose screen shows a sign-in code. */
@Injectable({ providedIn: 'root' })
export class PcLoginService {
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);

  async login(code: string): Promise<void> {
    const request = this.commonService.pcLogin(this.commonService.getRequest(code));
    const reply = await this.basePageService.whileLoading(request, { message: '正在处理，请稍候...' });
    if (!isSuccess(reply)) return this.basePageService.toast({ message: '没有查询到相关信息' });
    void this.basePageService.toast({ message: '登录成功' });
    await this.basePageService.go('/tabs/tab1');
  }
}
