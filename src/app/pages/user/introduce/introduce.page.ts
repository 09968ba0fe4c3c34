/*
 * Shows the backend's text for the type code INTRODUCE; the inherited InfoPage builds the query
 * and chooses the title.
 */
import { Component } from '@angular/core';
import { InfoPage } from '@app/pages/user/info-page';

@Component({
  selector: 'app-introduce',
  templateUrl: '../../../components/ui/info-detail/info-detail-page.html',
  standalone: false,
})
export class IntroducePage extends InfoPage {
  protected readonly defaultTitle = 'Qorvane介绍';
  protected readonly typeCode = 'INTRODUCE';
}
