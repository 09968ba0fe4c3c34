import { Directive, ElementRef, inject } from '@angular/core';

let lastTouched: HTMLElement | undefined;

/** Closes a swiped row after a tap, or when the user touches another row. A tap on the content of an open row only closes it. */
@Directive({ selector: '.ui-swipe' })
export class SwipeRowDirective {
  constructor() {
    const row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const touch = () => {
      if (lastTouched !== row) lastTouched?.scrollTo({ left: 0 });
      lastTouched = row;
    };
    const tap = (event: Event) => {
      if (row.scrollLeft && row.firstElementChild!.contains(event.target as Node)) {
        event.stopPropagation();
        event.preventDefault();
      }
      row.scrollTo({ left: 0 });
      // The browser scrolls to the focused button when a dialog returns the focus.
      (document.activeElement as HTMLElement | null)?.blur();
    };
    row.addEventListener('touchstart', touch, { passive: true });
    row.addEventListener('click', tap, { capture: true });
  }
}
