import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { BasePageService } from './base-page.service';
import { CommonService } from './common.service';
import { orCopy } from './offline/or-copy';
import { StorageService } from './offline/storage.service';
import { connectionError } from './request/reasons';
import { QrCodeReply, labelState, mayRegister } from './scan.service';
import { ScannedCodeKind, codeKind } from './scanned-code';
import { PcLoginService } from './session/pc-login.service';

/** Reasons why a scanned code can't be opened. */
export type Refusal = 'unreadable' | 'unknown' | 'foreign' | 'forbidden';

export const refusals: Record<Refusal, string> = {
  unreadable: '不可辨识的码',
  unknown: '不可辨识的二维码',
  foreign: '该二维码不属于本项目',
  forbidden: '暂无登记权限，请联系管理员',
};

/** Implemented by everything that reads codes: how to look up a code, and how to show the result. */
export interface CodeReader {
  /** Loads the check point of a QR label. Resolves to undefined if the text does not contain a code. */
  lookUp(text: string): Promise<QrCodeReply | undefined>;
  /** Loads the product of a certification label. */
  getData(text: string): Promise<void>;
  /** Loads the user's permissions in the current project. */
  rights(): Promise<string[]>;
  openPoint(path: '/point-info' | '/device-index', queryParams: object): Promise<void>;
  refuse(reason: Refusal): Promise<void>;
}

/** Opens the right screen for a scanned label, an NFC tag or a link. */
@Injectable({ providedIn: 'root' })
export class LabelResolver {
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly pcLogin = inject(PcLoginService);
  private readonly storageService = inject(StorageService);

  async follow(text: string, reader: CodeReader): Promise<void> {
    switch (codeKind(text)) {
      case ScannedCodeKind.CertificationLabelCode:
        return reader.getData(text);
      case ScannedCodeKind.PcLoginCode:
        return this.pcLogin.login(text);
      case ScannedCodeKind.CheckPointCode:
        return this.followPoint(text, reader);
      default:
        return reader.refuse('unreadable');
    }
  }

  /**
   * Returns the response for a QR code. If the backend is unreachable, the check point comes from the copies on the
   * phone.
   */
  orCopy(answer: Observable<QrCodeReply>, code: string): Observable<QrCodeReply> {
    return orCopy<QrCodeReply>(answer, async () => {
      const [point] = await this.storageService.readByIndex('checkPoints', code, 'qrNo');
      return point && { status: 200, object: { id: point.checkPointId, qrNo: point.qrNo, num: 1 } };
    });
  }

  private async followPoint(text: string, reader: CodeReader): Promise<void> {
    const reply = await reader.lookUp(text);
    if (!reply) return reader.refuse('unreadable');
    const { qrNo, id } = reply.object ?? {};
    const state = labelState(reply, this.commonService.projectId);
    switch (state) {
      case 'refused':
        return void this.basePageService.toast({ message: reply.msg || connectionError });
      case 'registered':
        return reader.openPoint('/point-info', { qrNo, id, type: 2 });
      case 'free':
        if (!mayRegister(await reader.rights())) return reader.refuse('forbidden');
        return reader.openPoint('/device-index', { qrNo, id });
      default:
        return reader.refuse(state);
    }
  }
}
