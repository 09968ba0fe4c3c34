import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { NavigationOptions } from '@ionic/angular/nav-controller';
import { environment } from '../../../../environments/environment';
import { ScannerPage } from '@app/components/ui/scanner/scanner-page';
import { Scanner } from '@app/platform/scanner';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { CodeReader, LabelResolver, Refusal, refusals } from '@app/services/label-resolver';
import { QrCodeReply } from '@app/services/scan.service';
import { ReadCode, ScanType, lastSegment, withoutOwnFields } from '@app/services/scanned-code';

const unknownCode = '不可辨识的二维码,请重新扫码.';
const words: Record<Refusal, string> = { ...refusals, unreadable: unknownCode, unknown: unknownCode };

/** Reads a code for the screen that opened it, or does by itself what the code stands for. */
@Component({
  selector: 'app-scan',
  template: `<app-scan-view [ready]="scaning" [lit]="islight" [busy]="jumpLoad" (light)="enableLight()" (leave)="back()" />`,
  providers: [Scanner],
  standalone: false,
})
export class ScanPage extends ScannerPage implements OnInit, CodeReader {
  readonly scanType: ScanType = Number(inject(ActivatedRoute).snapshot.params['type']);
  permission: string[] = [];
  jumpLoad = false;

  private readonly commonService = inject(CommonService);
  private readonly eventsService = inject(EventsService);
  private readonly resolver = inject(LabelResolver);

  ngOnInit(): void {
    if (this.scanType !== ScanType.NavCode) void this.getPermission().catch(() => undefined);
  }

  /** Does what a code stands for. */
  start(text: string): Promise<void> {
    return this.resolver.follow(text, this);
  }

  async lookUp(text: string): Promise<QrCodeReply | undefined> {
    const code = text.slice(text.lastIndexOf('/') + 1).trim();
    // Without a letter or digit it would only lead elsewhere on the backend.
    if (!/\w/.test(code)) return undefined;
    this.jumpLoad = true;
    try {
      return await this.stay.during(this.resolver.orCopy(this.scanService.getQrcodeData(addressOf(code)), code));
    } catch (failure) {
      if (!this.stay.over) void this.basePageService.toast({ message: '未找到该巡查点' });
      throw failure;
    } finally {
      this.jumpLoad = false;
    }
  }

  async rights(): Promise<string[]> {
    if (!this.permission.length) await this.getPermission();
    return this.permission;
  }

  openPoint(path: string, queryParams: object): Promise<void> {
    return this.open(path, { queryParams, skipLocationChange: path === '/device-index' });
  }

  async refuse(reason: Refusal): Promise<void> {
    const told = this.basePageService.alertError(words[reason]);
    if (reason === 'unknown' || reason === 'foreign') this.back();
    else await told;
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

  private async getPermission(): Promise<void> {
    this.permission = await this.commonService.permission();
  }
}

/** What a label adds to its code goes along. */
function addressOf(code: string): string {
  const [name] = code.split('?');
  const fields = withoutOwnFields(Object.fromEntries(new URLSearchParams(code.slice(name.length))));
  const query = String(new URLSearchParams(fields));
  return `${environment.baseUrl3}/qrcode/${encodeURIComponent(name)}${query && `?${query}`}`;
}
