/*
 * Reads codes with the camera and either returns them to the screen that opened the scanner or
 * opens the screen that fits the code. `take` decides this by scan type. In the second case
 * `start` passes the text to `LabelResolver`, which calls back into this page through `lookUp`,
 * `rights`, `openPoint` and `refuse`. These share the permissions and the busy state, and scanning
 * resumes once the whole chain has settled.
 */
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
/**
 * Two reasons get this page's own wording, which must come after the spread to replace the shared
 * one.
 */
const words: Record<Refusal, string> = { ...refusals, unreadable: unknownCode, unknown: unknownCode };

/** Scanner that returns the code to the screen that opened it. If there is none, opens the screen for the code. */
@Component({
  selector: 'app-scan',
  template: `<app-scan-view [ready]="scaning" [lit]="islight" [busy]="jumpLoad" (light)="enableLight()" (leave)="back()" />`,
  providers: [Scanner],
  standalone: false,
})
export class ScanPage extends ScannerPage implements OnInit, CodeReader {
  /**
   * A missing parameter becomes NaN, which equals no scan type and so ends in the default branch
   * of `take`.
   */
  readonly scanType: ScanType = Number(inject(ActivatedRoute).snapshot.params['type']);
  permission: string[] = [];
  jumpLoad = false;

  private readonly commonService = inject(CommonService);
  private readonly eventsService = inject(EventsService);
  private readonly resolver = inject(LabelResolver);

  ngOnInit(): void {
    // Loaded ahead to save time at the first scan. A failure can be ignored here, because `rights`
    // asks again while the list is empty.
    if (this.scanType !== ScanType.NavCode) void this.getPermission().catch(() => undefined);
  }

  /** Opens the screen for a code. */
  start(text: string): Promise<void> {
    return this.resolver.follow(text, this);
  }

  async lookUp(text: string): Promise<QrCodeReply | undefined> {
    const code = text.slice(text.lastIndexOf('/') + 1).trim();
    // Without a letter or digit, the code could change the path of the request.
    if (!/\w/.test(code)) return undefined;
    this.jumpLoad = true;
    try {
      // `await` is needed here: without it, `catch` would miss a rejected request and `finally`
      // would end the busy state too early.
      return await this.stay.during(this.resolver.orCopy(this.scanService.getQrcodeData(requestUrl(code)), code));
    } catch (failure) {
      // No toast after the user has left. The failure is still thrown, so the caller doesn't take
      // it for an unknown label.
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
    // The registration screen opens without changing the browser's URL.
    return this.open(path, { queryParams, skipLocationChange: path === '/device-index' });
  }

  async refuse(reason: Refusal): Promise<void> {
    const closed = this.basePageService.alertError(words[reason]);
    // For these two reasons the page closes at once. Otherwise it waits until the message is
    // closed, which keeps scanning paused until then.
    if (reason === 'unknown' || reason === 'foreign') this.back();
    else await closed;
  }

  protected override take(text: string): void {
    switch (this.scanType) {
      case ScanType.Text:
        return this.returnCode(text);
      case ScanType.Code:
        return this.returnCode(lastSegment(text));
      case ScanType.NavCode: {
        // The subscriber calls this with its verdict: `true` leaves the scanner stopped, `false`
        // starts it again.
        const resolve = (found: boolean) => found || this.scanAgain();
        return this.eventsService.observer?.next({ code: lastSegment(text), resolve } satisfies ReadCode);
      }
      default:
        void this.resumeScanAfter(this.start(text));
    }
  }

  protected override open(path: string, options: NavigationOptions): Promise<void> {
    // After the user has left, the status bar belongs to another screen and is left alone.
    if (!this.stay.over) this.basePageService.hideStatusBar();
    return super.open(path, options);
  }

  private returnCode(text: string): void {
    this.eventsService.observer?.next(text);
    this.back();
  }

  private async getPermission(): Promise<void> {
    this.permission = await this.commonService.permission();
  }
}

/** Returns the request URL for a code, with the query parameters of its label. */
function requestUrl(code: string): string {
  const [name] = code.split('?');
  // If a label repeats a parameter, its last value is kept. An empty query yields no entries.
  const fields = withoutOwnFields(Object.fromEntries(new URLSearchParams(code.slice(name.length))));
  const query = String(new URLSearchParams(fields));
  // The name is encoded so that its characters can't add path segments or parameters; the "?" is
  // added only if fields remain.
  return `${environment.baseUrl3}/qrcode/${encodeURIComponent(name)}${query && `?${query}`}`;
}
