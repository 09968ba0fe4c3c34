import { Directive, inject } from '@angular/core';
import { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { appReturn } from '@app/services/app-return';
import { RefreshService, ScreenName } from '@app/services/refresh.service';

/** The event of a pull to refresh or of an infinite scroll; completing it ends the gesture. */
export interface GestureEvent {
  target: { complete: () => unknown };
}

/** Base class of screens that reload when they are opened again after another screen changed their data. */
@Directive()
export abstract class RefreshablePage implements ViewWillEnter, ViewDidEnter {
  protected readonly refreshService = inject(RefreshService);
  /** Name of the screen for `RefreshService`. Screens without a name never reload. */
  protected readonly constructorName?: ScreenName;
  /** Value of `RefreshService.changes` when this screen last loaded its data. */
  private changesRead = this.refreshService.changes;
  /** Whether the screen has been opened before. */
  protected isReturn = false;

  constructor() {
    if (this.loadStates) appReturn().subscribe(() => this.loadStates!());
  }

  ionViewWillEnter(): void {
    this.refresh();
  }

  ionViewDidEnter(): void {
    this.isReturn = true;
  }

  refresh(): void {
    if (this.takeChange()) this.doRefresh();
    else if (this.isReturn) this.loadStates?.();
  }

  /**
   * Implemented by screens that show the states of devices, which change at any time. Called when the user returns to the screen
   * or to the app. Must keep what the user has selected.
   */
  protected loadStates?(): void;

  /** Whether another screen has changed this screen's data since the last call. The caller must then reload the data. */
  protected takeChange(): boolean {
    const since = this.changesRead;
    this.changesRead = this.refreshService.changes;
    return Boolean(this.constructorName && this.refreshService.isNeedRefresh(this.constructorName, since));
  }

  abstract doRefresh(event?: GestureEvent): void;
}
