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
  /** The value of `changes` when this screen last loaded its data. */
  private changesRead = this.refreshService.changes;

  ionViewWillEnter(): void {
    this.refresh();
  }

  refresh(): void {
    if (this.takeChange()) this.doRefresh();
  }

  /** Returns whether another screen has changed this screen's data since the last call. The caller must reload them. */
  protected takeChange(): boolean {
    const since = this.changesRead;
    this.changesRead = this.refreshService.changes;
    return Boolean(this.constructorName && this.refreshService.isNeedRefresh(this.constructorName, since));
  }

  abstract doRefresh(event?: GestureEvent): void;
}
