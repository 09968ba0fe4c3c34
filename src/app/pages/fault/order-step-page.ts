import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Observable } from 'rxjs';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { BasePageService } from '@app/services/base-page.service';
import { OrderReference } from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import type { BegunWork } from '@app/services/kept/begun-work';
import { OneAtATime } from '@app/services/one-at-a-time';
import { OverlayService } from '@app/services/overlay.service';
import { RefreshService } from '@app/services/refresh.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';

/** Opened from the list, for the work orders that were ticked there. */
const fromList = 1;

/** A form that carries one or several repair work orders a step further. */
@Directive()
export abstract class OrderStepPage {
  readonly sending = new OneAtATime();
  protected readonly basePageService = inject(BasePageService);
  protected readonly faultService = inject(FaultService);
  protected readonly overlays = inject(OverlayService);
  protected readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  /** Only a form with much to write keeps what is begun. */
  protected readonly work?: Pick<BegunWork<unknown>, 'end'>;
  private readonly refreshService = inject(RefreshService);
  private readonly type = Number(this.query.get('type'));

  constructor() {
    guardWork();
  }

  protected get orders(): OrderReference {
    const ids = this.query.getAll('ids');
    return this.type === fromList ? { ids } : { id: ids[0] ?? '' };
  }

  cancel(): void {
    this.basePageService.back();
  }

  protected refuse(message: string): void {
    this.basePageService.incomplete(message);
  }

  /** Sends a step, and goes back once the backend has taken it. */
  protected async send(request: Observable<ReplyEnvelope>, done = ''): Promise<void> {
    const back = this.basePageService.wayBack();
    const reply = await this.basePageService.whileLoading(request);
    // Without an answer, or after a refusal, the work order is not what it was either.
    this.refreshService.addPage('faultRepairPage');
    if (this.type !== fromList) this.refreshService.addPage('faultDetailsPage');
    if (!this.basePageService.accepted(reply)) return;
    // Of several work orders some may have been carried on by others meanwhile: only the reply tells.
    const told = this.query.getAll('ids').length > 1 && reply.msg;
    if (told) void this.basePageService.toast({ message: told, duration: 2000 });
    else if (done) void this.basePageService.toast({ message: done });
    await this.work?.end();
    back();
  }
}
