import { Injectable, inject } from '@angular/core';
import { LocalStorageService } from '@app/platform/local-storage';
import { EventsService } from '@app/services/events.service';
import { OverlayService } from '@app/services/overlay.service';

export const agreeKey = 'agree';

/** Asks for consent to the user agreement until it is given. */
@Injectable({ providedIn: 'root' })
export class AgreementService {
  private readonly storage = inject(LocalStorageService);
  private readonly eventsService = inject(EventsService);
  private readonly overlays = inject(OverlayService);

  needAgreement(): void {
    if (this.storage.get(agreeKey)) return;
    this.needAgreeEvent();
    void this.showAgreement();
  }

  /** The agreement's own page, which the user may have left without an answer. */
  private needAgreeEvent(): void {
    this.eventsService.subscribe('needAgree', () => {
      if (!this.storage.get(agreeKey)) void this.showAgreement();
    });
  }

  private async showAgreement(): Promise<void> {
    const { AgreementComponent } = await import('./agreement.component');
    await this.overlays.modal(AgreementComponent, {}, { cssClass: 'ui-dialog', backdropDismiss: false });
  }
}
