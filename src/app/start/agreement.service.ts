import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { LocalStorageService } from '@app/platform/local-storage';
import { EventsService } from '@app/services/events.service';
import { OverlayService } from '@app/services/overlay.service';

export const agreeKey = 'agree';
/** The result of the dialog if the user opens the full agreement. */
export const reading = 'reading';

/** Asks the user to accept the user agreement. */
@Injectable({ providedIn: 'root' })
export class AgreementService {
  private readonly storage = inject(LocalStorageService);
  private readonly eventsService = inject(EventsService);
  private readonly overlays = inject(OverlayService);

  /** Resolves when the user has accepted. The user can open the full agreement before. */
  async needAgreement(): Promise<void> {
    while (!this.storage.get(agreeKey)) {
      const isRead = firstValueFrom(this.eventsService.getActiveValue('needAgree'));
      // Logging out also closes the dialog. Then it opens again at once.
      if ((await this.showAgreement()) === reading) await isRead;
    }
  }

  private async showAgreement(): Promise<unknown> {
    const { AgreementComponent } = await import('./agreement.component');
    return this.overlays.modal(AgreementComponent, {}, { cssClass: 'ui-dialog', backdropDismiss: false });
  }
}
