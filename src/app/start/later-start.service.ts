import { Injectable, inject } from '@angular/core';
import { filter, merge, startWith } from 'rxjs';
import { ignoreSecondTaps } from '@app/platform/double-taps';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from '@app/services/base-page.service';
import { EventsService } from '@app/services/events.service';
import { Outbox } from '@app/services/kept/outbox';
import { AdvertService } from './advert.service';
import { AgreementService } from './agreement.service';
import { UpdateService } from './update.service';

/** Starts what the first screen does not need. Import this file only dynamically, to keep the first download small. */
@Injectable({ providedIn: 'root' })
export class LaterStartService {
  private readonly phone = inject(PhoneService);
  private readonly network = inject(NetworkService);
  private readonly basePageService = inject(BasePageService);
  private readonly eventsService = inject(EventsService);
  private readonly outbox = inject(Outbox);
  private readonly advert = inject(AdvertService);
  private readonly agreement = inject(AgreementService);
  private readonly update = inject(UpdateService);

  start(): void {
    ignoreSecondTaps();
    void this.advert.getADImage();
    void this.basePageService.loadDialogs();
    void this.phone.keepStorage();
    // The dialogs about the agreement and about updates open one after the other.
    void this.agreement.needAgreement().then(() => this.update.checkVersion());
    this.watchNetworkStatus();
  }

  /** Sends unsent items as soon as there is a network, and after a login. */
  private watchNetworkStatus(): void {
    merge(this.network.changes, this.eventsService.getActiveValue('home:refresh'))
      .pipe(
        startWith(undefined),
        filter(() => this.network.connected),
      )
      .subscribe(() => void this.outbox.sendAll());
  }
}
