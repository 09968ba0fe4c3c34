import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { LocalStorageService } from '@app/platform/local-storage';
import { EventsService } from '@app/services/events.service';
import { OverlayService } from '@app/services/overlay.service';

export const agreeKey = 'agree';
/** The answer of a user who goes to the agreement's page. */
export const reading = 'reading';

/** Asks for consent to the user agreement until it is given. */
@Injectable({ providedIn: 'root' })
export class AgreementService {
  private readonly storage = inject(LocalStorageService);
  private readonly eventsService = inject(EventsService);
  private readonly overlays = inject(OverlayService);

  /** Resolves once consent is given. The user may leave the question to read the agreement's own page first. */
  async needAgreement(): Promise<void> {
    while (!this.storage.get(agreeKey)) {
      const isRead = firstValueFrom(this.eventsService.getActiveValue('needAgree'));
      // The end of a session closes the question too: then it opens again at once.
      if ((await this.showAgreement()) === reading) await isRead;
    }
  }

  private async showAgreement(): Promise<unknown> {
    const { AgreementComponent } = await import('./agreement.component');
    return this.overlays.modal(AgreementComponent, {}, { cssClass: 'ui-dialog', backdropDismiss: false });
  }
}
