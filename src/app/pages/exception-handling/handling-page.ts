import { Directive, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import {
  ExceptionHandlingComponent,
  HandlingFormResult,
} from '@app/components/devices/exception-handling/exception-handling.component';
import { HandlingKind } from '@app/components/devices/exception-handling/handling-kinds';
import { preventSwipeBack } from '@app/components/ui/back-button/swipe-back';
import { AlarmEvent } from '@app/services/alarm-event';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { RefreshService } from '@app/services/refresh.service';
import { isSuccess } from '@app/services/request/reply-envelope';

/** Records what events of one kind turned out to be, and goes back to their list. */
@Directive()
export abstract class HandlingPage {
  abstract readonly kind: HandlingKind | undefined;
  /** The event, where it is handled alone. */
  device?: AlarmEvent;
  protected readonly basePageService = inject(BasePageService);
  protected readonly route = inject(ActivatedRoute).snapshot;
  readonly faultEventType = this.numberOf('faultEventType');
  @ViewChild(ExceptionHandlingComponent) protected readonly form?: ExceptionHandlingComponent;
  private readonly refreshService = inject(RefreshService);
  private readonly saving = new OneAtATime();

  constructor() {
    preventSwipeBack();
  }

  /** What is to be handled; nothing as long as it is not known for sure. */
  protected abstract findEvents(): Promise<AlarmEvent[]>;

  validException(): Promise<void> {
    return this.saving.run(async () => {
      const events = await this.findEvents();
      if (!events.length || !this.kind || !this.form?.valid()) return;
      const back = this.basePageService.wayBack();
      const loading = await this.basePageService.loading({ message: '正在提交，请稍等', duration: 0 });
      const isSaved = await this.submit(this.kind, events).finally(() => loading.dismiss());
      if (isSaved) back();
    });
  }

  protected numberOf(name: string): number {
    return Number(this.route.paramMap.get(name)) || 0;
  }

  private async submit(kind: HandlingKind, events: AlarmEvent[]): Promise<boolean> {
    const result = await this.form!.submit().catch(() => undefined);
    if (!result) {
      void this.basePageService.toast({ message: '图片上传失败' });
      return false;
    }
    const reply = await firstValueFrom(kind.save(this.submissionOf(kind, events, result)));
    const isSaved = isSuccess(reply);
    // Who got no answer at all has been told so.
    const refusal = reply.status && (kind.refusal ?? (reply.msg || '操作失败'));
    const message = isSaved ? '提交成功' : refusal;
    if (message) void this.basePageService.toast({ message });
    // Also after a refusal: somebody else may have handled them.
    this.refreshService.addPage(kind.lists);
    return isSaved;
  }

  private submissionOf(kind: HandlingKind, events: AlarmEvent[], { id, describe, imgArr }: HandlingFormResult) {
    const idsOf = (field: string) => events.map((event) => (event as unknown as Record<string, number>)[field]);
    return {
      deviceIds: idsOf('deviceId'),
      [`${kind.ownId}s`]: idsOf(kind.ownId),
      eventIds: idsOf('id'),
      deviceType: kind.savedType?.(this.device),
      deviceFaultTypeId: id,
      description: describe,
      imgUrls: imgArr,
    };
  }
}
