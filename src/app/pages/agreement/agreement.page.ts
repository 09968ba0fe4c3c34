import { Component, inject } from '@angular/core';
import { ViewWillLeave } from '@ionic/angular';
import { EventsService } from '@app/services/events.service';

/** The user agreement to read. Whoever has not accepted it yet is asked again when he leaves. */
@Component({ selector: 'app-agreement', templateUrl: 'agreement.page.html', styleUrl: 'agreement.page.scss', standalone: false })
export class AgreementPage implements ViewWillLeave {
  private readonly eventsService = inject(EventsService);

  ionViewWillLeave(): void {
    this.eventsService.publish('needAgree', null);
  }
}
