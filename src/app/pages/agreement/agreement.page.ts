import { Component, inject } from '@angular/core';
import { ViewWillLeave } from '@ionic/angular';
import { EventsService } from '@app/services/events.service';

/** Shows the user agreement. A user who has not accepted it is asked again when the screen closes. */
@Component({ selector: 'app-agreement', templateUrl: 'agreement.page.html', styleUrl: 'agreement.page.scss', standalone: false })
export class AgreementPage implements ViewWillLeave {
  private readonly eventsService = inject(EventsService);

  ionViewWillLeave(): void {
    this.eventsService.publish('needAgree', null);
  }
}
