import { Component, output } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';

/** Lets the user refresh an `ion-content` by pulling it down. Created when the browser is idle, so that the content appears earlier. */
@Component({
  selector: 'app-pull-to-refresh',
  template: `
    @defer (on idle) {
      <ion-refresher slot="fixed" (ionRefresh)="refresh.emit($event)"><ion-refresher-content /></ion-refresher>
    }
  `,
  styles: ':host { display: contents }',
  host: { slot: 'fixed' },
  standalone: false,
})
export class PullToRefreshComponent {
  readonly refresh = output<RefresherCustomEvent>();
}
