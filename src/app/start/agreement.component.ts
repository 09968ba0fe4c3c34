/*
 * Lets the user accept the agreement, read it in full or leave the app. What the dialog is closed
 * with steers the loop in AgreementService.needAgreement: after `reading` it waits for the
 * 'needAgree' event, otherwise it checks the stored key at once.
 */
import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AgreementTextComponent } from '@app/components/ui/agreement-text/agreement-text.component';
import { LocalStorageService } from '@app/platform/local-storage';
import { PhoneService } from '@app/platform/phone';
import { OverlayService } from '@app/services/overlay.service';
import { agreeKey, reading } from './agreement.service';

@Component({
  selector: 'app-agreement',
  templateUrl: 'agreement.component.html',
  styleUrl: 'agreement.component.scss',
  imports: [AgreementTextComponent],
})
export class AgreementComponent {
  private readonly storage = inject(LocalStorageService);
  private readonly phone = inject(PhoneService);
  private readonly overlays = inject(OverlayService);
  private readonly navigation = inject(NavController);

  async goAgreement(): Promise<void> {
    await this.overlays.close(reading);
    await this.navigation.navigateForward('/agreement');
  }

  disagree(): void {
    void this.phone.exit();
  }

  agree(): void {
    // Must be stored before closing, since the loop reads the key next and would open the dialog
    // again.
    this.storage.set(agreeKey, 'true');
    void this.overlays.close();
  }
}
