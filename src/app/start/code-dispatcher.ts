import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ObservableInput, Subject, firstValueFrom, from, takeUntil } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { CodeReader, LabelResolver, Refusal, refusals } from '@app/services/label-resolver';
import { RefreshService } from '@app/services/refresh.service';
import { QrCodeReply, ScanService } from '@app/services/scan.service';
import { labelCode } from '@app/services/scanned-code';
import { HiddenDialogs } from '@app/services/hidden-dialogs';
import { ScreenStack } from '@app/services/screen-stack';
import { UnsavedWork } from '@app/services/unsaved-work';

const pointAddresses = [/.\/qrv\/mt\/mtMaterialLoc\/.{3}\/([^?#]+)/, /.\/qrcode\/([^?#]+)/];

/**
 * Handles codes from NFC tags and links. The user may have opened them by accident, so they must not close a form or
 * use the account without consent.
 */
@Injectable({ providedIn: 'root' })
export class CodeDispatcher implements CodeReader {
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly scanService = inject(ScanService);
  private readonly resolver = inject(LabelResolver);
  private readonly navigation = inject(NavController);
  private readonly screens = inject(ScreenStack);
  private readonly refreshes = inject(RefreshService);
  private readonly dialogs = inject(HiddenDialogs);
  private readonly work = inject(UnsavedWork);
  private readonly newer = new Subject<void>();

  start(code: string): Promise<void> {
    this.newer.next();
    return this.resolver.follow(code, this);
  }

  async lookUp(text: string): Promise<QrCodeReply | undefined> {
    const code = pointCode(text);
    return code ? this.unlessNewer(this.resolver.orCopy(this.scanService.findLabel(code), code)) : undefined;
  }

  async getData(text: string): Promise<void> {
    const reply = await this.basePageService.whileLoading(this.scanService.getLabelInfo(labelCode(text)), {
      message: '正在处理，请稍候...',
    });
    if (!reply?.ccfProduct) await this.basePageService.toast({ message: '没有查询到相关信息' });
  }

  rights(): Promise<string[]> {
    return this.unlessNewer(this.commonService.permission());
  }

  async openPoint(path: string, queryParams: object): Promise<void> {
    await this.dialogs.closeOrHide();
    // If there is unsaved work below, the screen needs its own URL, because the browser's back button would otherwise
    // skip that work.
    const skipLocationChange = !this.work.exists;
    const isOpened = await this.navigation.navigateForward(path, { queryParams, skipLocationChange });
    // The router ignores navigation to the current URL.
    if (!isOpened) {
      this.refreshes.addPage('PointInfoPage');
      this.screens.reenterScreen();
    }
    this.basePageService.hideStatusBar();
  }

  refuse(reason: Refusal): Promise<void> {
    return this.basePageService.alertAndWait({ message: refusals[reason] });
  }

  /** Ignores the response if another code was read while it was loading. */
  private unlessNewer<T>(answer: ObservableInput<T>): Promise<T> {
    return firstValueFrom(from(answer).pipe(takeUntil(this.newer)));
  }
}

/**
 * Returns the code in the URL of a check point. It must contain a letter or digit; otherwise, it could change the path
 * of the request.
 */
function pointCode(text: string): string | undefined {
  const code = pointAddresses
    .map((address) => address.exec(text)?.[1])
    .find(Boolean)
    ?.trim();
  return code && /\w/.test(code) ? code : undefined;
}
