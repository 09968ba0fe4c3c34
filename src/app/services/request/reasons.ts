import { DOCUMENT, Injectable, inject } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { ReplyEnvelope, isRefused } from './reply-envelope';

export const connectionError = '连接错误，请稍后重试';

/** Milliseconds within which a screen shows what it misses. */
const moment = 400;

/** Why something did not come. The user is told once: by the screen, where it shows what it misses, or else by a toast. */
@Injectable({ providedIn: 'root' })
export class Reasons {
  private readonly basePageService = inject(BasePageService);
  private readonly document = inject(DOCUMENT);
  /** Of the last refusal or loss. */
  latest = connectionError;

  /** Is told each answer of the backend, and without one that an answer got lost. */
  hear(reply?: ReplyEnvelope | null): void {
    if (isRefused(reply ?? {})) this.latest = reply?.msg || connectionError;
  }

  /** Tells the user, unless the screen does so by itself. */
  tell(why: string): void {
    const isShown = () => this.document.body.innerText?.includes(why);
    setTimeout(() => isShown() || void this.basePageService.toast({ message: why }), moment);
  }
}
