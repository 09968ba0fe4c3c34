import { DOCUMENT, Injectable, inject } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { ReplyEnvelope, isRefused } from './reply-envelope';

export const connectionError = '连接错误，请稍后重试';

/** Time in ms in which the screen can show the message itself. */
const moment = 400;

/** Shows the reason of a failed request once: in a toast, unless the screen already shows it. */
@Injectable({ providedIn: 'root' })
export class Reasons {
  private readonly basePageService = inject(BasePageService);
  private readonly document = inject(DOCUMENT);
  /** The reason of the last failed request. */
  latest = connectionError;

  /** Stores the reason if a request has failed. Call it without a reply if there was no response. */
  note(reply?: ReplyEnvelope | null): void {
    if (isRefused(reply ?? {})) this.latest = reply?.msg || connectionError;
  }

  /** Shows a message in a toast, unless the screen already contains its text. */
  show(why: string): void {
    const isShown = () => this.document.body.innerText?.includes(why);
    setTimeout(() => isShown() || void this.basePageService.toast({ message: why }), moment);
  }
}
