import { ElementRef, inject } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular';

/** Called by a screen as it is made: no finger that moves in from the edge shall throw away what the screen holds. */
export function preventSwipeBack(): void {
  const outlet = inject(IonRouterOutlet, { optional: true });
  const screen = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  if (!outlet || !screen) return;
  // A screen is about to leave only after the next is about to enter.
  screen.addEventListener('ionViewDidEnter', () => (outlet.swipeGesture = false));
  screen.addEventListener('ionViewWillLeave', () => (outlet.swipeGesture = true));
}
