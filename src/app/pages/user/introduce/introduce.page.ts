import { Component } from '@angular/core';
import { InfoPage } from '@app/pages/user/info-page/info-page';

@Component({ selector: 'app-introduce', templateUrl: '../info-page/info-page.html', standalone: false })
export class IntroducePage extends InfoPage {
  title = 'Qorvane介绍';
  protected readonly typeCode = 'INTRODUCE';
}
