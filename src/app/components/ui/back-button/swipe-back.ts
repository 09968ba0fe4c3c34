import { ElementRef, inject } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular';
import { holdWork } from '@app/services/screen-stack';

/** Called by a screen as it is made: a finger that moves in from the edge belongs to what the screen shows. */
export function preventSwipeBack(): void {
  const outlet = inject(IonRouterOutlet, { optional: true });
  const screen = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  if (!outlet || !screen) return;
  // A screen is about to leave only after the next is about to enter.
  screen.addEventListener('ionViewDidEnter', () => (outlet.swipeGesture = false));
  screen.addEventListener('ionViewWillLeave', () => (outlet.swipeGesture = true));
}

/**
 * Called by a form as it is made: neither a finger that moves in from the edge nor a notice shall throw away what it holds. One
 * that stays open below another screen after its work is handed in says so through the function that it gets.
 */
export function guardWork(): (isWork: boolean) => void {
  preventSwipeBack();
  // A test may make a form without a screen.
  return inject(ElementRef, { optional: true }) ? holdWork() : () => undefined;
}
