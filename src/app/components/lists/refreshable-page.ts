import { Directive, inject } from '@angular/core';
import { ViewWillEnter } from '@ionic/angular';
import { RefreshService } from '@app/services/refresh.service';

/** The event of a pull to refresh or of an infinite scroll; completing it ends the gesture. */
export interface GestureEvent {
  target: { complete: () => unknown };
}

/** A screen that reloads when it is next seen, after another screen changed what it shows. */
@Directive()
export abstract class RefreshablePage implements ViewWillEnter {
  protected readonly refreshService = inject(RefreshService);
  /** The screen's name in the refresh registry; a screen without one never reloads on return. */
  protected readonly constructorName?: string;

  ionViewWillEnter(): void {
    this.refresh();
  }

  refresh(): void {
    if (!this.constructorName || !this.refreshService.isNeedRefresh(this.constructorName)) return;
    this.refreshService.removePage(this.constructorName);
    this.doRefresh();
  }

  abstract doRefresh(event?: GestureEvent): void;
}
