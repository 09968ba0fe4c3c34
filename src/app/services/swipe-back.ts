import { Injectable, inject } from '@angular/core';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { ScreenStack } from './screen-stack';
import { UnsavedWork } from './unsaved-work';

/** CSS class of screens whose content is moved by swipes, such as maps. */
const ownSwipes = 'own-swipes';

/** Controls the swipe from the left edge that goes back. */
@Injectable({ providedIn: 'root' })
export class SwipeBack {
  private readonly stack = inject(ScreenStack);
  private readonly work = inject(UnsavedWork);

  watch(outlet: IonRouterOutlet): void {
    this.undoNavigationEvents(outlet.nativeEl);
    this.stack.settled.subscribe(() => (outlet.swipeGesture = this.isAllowed));
  }

  private get isAllowed(): boolean {
    const { element } = this.stack.top ?? {};
    return !!element && !this.work.isIn(element) && !element.matches(`.${ownSwipes}`);
  }

  /**
   * When the user cancels a swipe back, Ionic has already sent both screens the events of a navigation. This method
   * sends the events that undo it.
   */
  private undoNavigationEvents(outlet: HTMLElement): void {
    let leaving: EventTarget | null = null;
    outlet.addEventListener('ionViewWillLeave', ({ target }) => (leaving = target), { capture: true });
    outlet.addEventListener('ionViewDidLeave', () => (leaving = null), { capture: true });
    outlet.addEventListener('ionNavDidChange', ({ target }) => {
      const { top, below } = this.stack;
      if (target !== outlet || !top || !below || leaving !== top.element) return;
      leaving = null;
      for (const name of ['ionViewWillLeave', 'ionViewDidLeave']) below.element.dispatchEvent(new CustomEvent(name));
      for (const name of ['ionViewWillEnter', 'ionViewDidEnter']) top.element.dispatchEvent(new CustomEvent(name));
      this.stack.showTop();
    });
  }
}
