import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { NavigationOptions } from '@ionic/angular/nav-controller';
import { environment } from '../../../../environments/environment';
import { ScannerPage } from '@app/components/ui/scanner/scanner-page';
import { Scanner } from '@app/platform/scanner';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { PcLoginService } from '@app/services/session/pc-login.service';
import { QrCodeReply, labelState, mayRegister } from '@app/services/scan.service';
import { ReadCode, ScanType, ScannedCodeKind, codeKind, lastSegment, withoutOwnFields } from '@app/services/scanned-code';
import { orCopy } from '@app/services/offline/or-copy';
import { StorageService } from '@app/services/offline/storage.service';

const unknownCode = '不可辨识的二维码,请重新扫码.';

/** Reads a code for the screen that opened it, or does by itself what the code stands for. */
@Component({
  selector: 'app-scan',
  template: `<app-scan-view [ready]="scaning" [lit]="islight" [busy]="jumpLoad" (light)="enableLight()" (leave)="back()" />`,
  providers: [Scanner],
  standalone: false,
})
export class ScanPage extends ScannerPage implements OnInit {
  readonly scanType: ScanType = Number(inject(ActivatedRoute).snapshot.params['type']);
  permission: string[] = [];
  jumpLoad = false;

  private readonly commonService = inject(CommonService);
  private readonly eventsService = inject(EventsService);
  private readonly storageService = inject(StorageService);
  private readonly pcLogin = inject(PcLoginService);

  ngOnInit(): void {
    if (this.scanType !== ScanType.NavCode) void this.getPermission();
  }

  /** Does what a code stands for. */
  async start(text: string): Promise<void> {
    switch (codeKind(text)) {
      case ScannedCodeKind.CertificationLabelCode:
        return this.getData(text);
      case ScannedCodeKind.PcLoginCode:
        return this.pcLogin.login(text);
      case ScannedCodeKind.CheckPointCode:
        return this.findPoint(text.slice(text.lastIndexOf('/') + 1).trim());
      default:
        return this.basePageService.alertError(unknownCode);
    }
  }

  protected override take(text: string): void {
    switch (this.scanType) {
      case ScanType.Text:
        return this.handOver(text);
      case ScanType.Code:
        return this.handOver(lastSegment(text));
      case ScanType.NavCode: {
        const resolve = (found: boolean) => found || this.scanAgain();
        return this.eventsService.observer?.next({ code: lastSegment(text), resolve } satisfies ReadCode);
      }
      default:
        void this.scanAfter(this.start(text));
    }
  }

  protected override open(path: string, options: NavigationOptions): Promise<void> {
    if (!this.stay.over) this.basePageService.hideStatusBar();
    return super.open(path, options);
  }

  private handOver(text: string): void {
    this.eventsService.observer?.next(text);
    this.back();
  }

  private async findPoint(code: string): Promise<void> {
    // Without a letter or digit it would only lead elsewhere on the backend.
    if (!/\w/.test(code)) return this.basePageService.alertError(unknownCode);
    this.jumpLoad = true;
    try {
      await this.openPoint(await this.lookUp(code));
    } finally {
      this.jumpLoad = false;
    }
  }

  private async lookUp(code: string): Promise<QrCodeReply> {
    const [name] = code.split('?');
    const fields = withoutOwnFields(Object.fromEntries(new URLSearchParams(code.slice(name.length))));
    const query = String(new URLSearchParams(fields));
    const address = `${environment.baseUrl3}/qrcode/${encodeURIComponent(name)}${query && `?${query}`}`;
    // The copies of the user's work orders know their check points.
    const copy = async () => {
      const [point] = await this.storageService.readByIndex('checkPoints', code, 'qrNo');
      return point && { status: 200, object: { id: point.checkPointId, qrNo: point.qrNo, num: 1 } };
    };
    try {
      return await this.stay.during(orCopy<QrCodeReply>(this.scanService.getQrcodeData(address), copy));
    } catch (failure) {
      if (!this.stay.over) void this.basePageService.toast({ message: '未找到该巡查点' });
      throw failure;
    }
  }

  private async openPoint(reply: QrCodeReply): Promise<void> {
    const { qrNo, id } = reply.object ?? {};
    switch (labelState(reply, this.commonService.projectId)) {
      case 'registered':
        return this.open('/point-info', { queryParams: { qrNo, id, type: 2 } });
      case 'unknown':
        return this.refuse(unknownCode);
      case 'foreign':
        return this.refuse('该二维码不属于本项目');
      case 'free':
        if (!this.permission.length) await this.getPermission();
        if (!mayRegister(this.permission)) return this.basePageService.alertError('暂无登记权限，请联系管理员');
        return this.open('/device-index', { queryParams: { qrNo, id }, skipLocationChange: true });
    }
  }

  private refuse(message: string): void {
    void this.basePageService.alertError(message);
    this.back();
  }

  private async getPermission(): Promise<void> {
    this.permission = await this.commonService.permission();
  }
}
