import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable, firstValueFrom } from 'rxjs';
import { environment } from '../../environments/environment';
import { isSuccess } from '../services/backend/reply-envelope';
import { BasePageService } from '../services/base-page.service';
import { CommonService } from '../services/common.service';
import { ScanService, isRegistered } from '../services/scan.service';
import { ScannedCodeKind, codeKind, labelCode } from '../services/scanned-code';

const registrars = ['device_manage_edit', 'device_manage_register'];
const pointAddresses = [/.\/qrv\/mt\/mtMaterialLoc\/.{3}\/([^?#]+)/, /.\/qrcode\/([^?#]+)/];

/** Does what a code from outside asks for. Nobody aimed a camera at it: it must not take the user's screen or account unasked. */
@Injectable({ providedIn: 'root' })
export class CodeDispatcher {
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly scanService = inject(ScanService);
  private readonly navigation = inject(NavController);

  start(code: string): Promise<void> {
    switch (codeKind(code)) {
      case ScannedCodeKind.CertificationLabelCode:
        return this.getData(code);
      case ScannedCodeKind.PcLoginCode:
        return this.basePageService.alertCancel({ message: '是否允许在电脑上登录您的账号？' }, () => void this.login(code));
      case ScannedCodeKind.CheckPointCode:
        return this.openPoint(code);
      default:
        return this.alert('不可辨识的码');
    }
  }

  private async openPoint(text: string): Promise<void> {
    const code = pointCode(text);
    if (!code) return this.alert('不可辨识的码');
    const reply = await firstValueFrom(
      this.scanService.getQrcodeData(`${environment.baseUrl3}/qrcode/${encodeURIComponent(code)}`),
    );
    if (reply.status !== 0 && !isSuccess(reply)) return;
    const { qrNo, id, projectId } = reply.object ?? {};
    if (isRegistered(reply)) return this.open('/point-info', { qrNo, id, type: 2 });
    if (reply.obj?.type !== 1) return this.alert('不可辨识的二维码');
    if (Number(projectId) !== this.commonService.projectId) return this.alert('该二维码不属于本项目');
    const permission = await this.commonService.permission();
    if (!registrars.some((right) => permission.includes(right))) return this.alert('暂无登记权限，请联系管理员');
    return this.open('/device-index', { qrNo, id });
  }

  private async login(code: string): Promise<void> {
    const reply = await this.whileLoading(this.commonService.pcLogin(this.commonService.getRequest(code)));
    if (!isSuccess(reply)) return this.basePageService.toast({ message: '没有查询到相关信息' });
    void this.basePageService.toast({ message: '登录成功' });
    await this.basePageService.go('/tabs/tab1');
  }

  private async getData(code: string): Promise<void> {
    const reply = await this.whileLoading(this.scanService.getLabelInfo(labelCode(code)));
    if (!reply?.ccfProduct) await this.basePageService.toast({ message: '没有查询到相关信息' });
  }

  private async open(path: string, queryParams: object): Promise<void> {
    await this.navigation.navigateForward(path, { queryParams, skipLocationChange: true });
    this.basePageService.hideStatusBar();
  }

  private alert(message: string): Promise<void> {
    return this.basePageService.alert({ message });
  }

  private async whileLoading<T>(request: Observable<T>): Promise<T> {
    const loading = await this.basePageService.loading({ message: '正在处理，请稍候...', duration: 0 });
    try {
      return await firstValueFrom(request);
    } finally {
      await loading.dismiss();
    }
  }
}

/** The code in a check point's address. One without a letter or digit would only lead elsewhere on the backend. */
function pointCode(text: string): string | undefined {
  const code = pointAddresses
    .map((address) => address.exec(text)?.[1])
    .find(Boolean)
    ?.trim();
  return code && /\w/.test(code) ? code : undefined;
}
