import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { environment } from '../../environments/environment';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { ScreenStack } from '@app/services/screen-stack';
import { PcLoginService } from '@app/services/session/pc-login.service';
import { ScanService, labelState, mayRegister } from '@app/services/scan.service';
import { ScannedCodeKind, codeKind, labelCode } from '@app/services/scanned-code';

const pointAddresses = [/.\/qrv\/mt\/mtMaterialLoc\/.{3}\/([^?#]+)/, /.\/qrcode\/([^?#]+)/];

/** Does what a code from outside asks for. Nobody aimed a camera at it: it must not take the user's screen or account unasked. */
@Injectable({ providedIn: 'root' })
export class CodeDispatcher {
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly scanService = inject(ScanService);
  private readonly pcLogin = inject(PcLoginService);
  private readonly navigation = inject(NavController);
  private readonly screens = inject(ScreenStack);

  start(code: string): Promise<void> {
    switch (codeKind(code)) {
      case ScannedCodeKind.CertificationLabelCode:
        return this.getData(code);
      case ScannedCodeKind.PcLoginCode:
        return this.pcLogin.login(code);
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
    const { qrNo, id } = reply.object ?? {};
    switch (labelState(reply, this.commonService.projectId)) {
      case 'registered':
        return this.open('/point-info', { qrNo, id, type: 2 });
      case 'unknown':
        return this.alert('不可辨识的二维码');
      case 'foreign':
        return this.alert('该二维码不属于本项目');
      case 'free':
        if (!mayRegister(await this.commonService.permission())) return this.alert('暂无登记权限，请联系管理员');
        return this.open('/device-index', { qrNo, id });
    }
  }

  private async getData(code: string): Promise<void> {
    const reply = await this.basePageService.whileLoading(this.scanService.getLabelInfo(labelCode(code)), {
      message: '正在处理，请稍候...',
    });
    if (!reply?.ccfProduct) await this.basePageService.toast({ message: '没有查询到相关信息' });
  }

  private async open(path: string, queryParams: object): Promise<void> {
    await this.screens.clear();
    // Without an address of its own, a browser's back button would pass the work that lies below.
    await this.navigation.navigateForward(path, { queryParams, skipLocationChange: !this.screens.hasWork });
    this.basePageService.hideStatusBar();
  }

  private alert(message: string): Promise<void> {
    return this.basePageService.tell({ message });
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
