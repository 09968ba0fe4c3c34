import { AfterViewInit, Directive, ElementRef, inject } from '@angular/core';

/** Fixes the accessible names of search bars, which are English in Ionic. */
@Directive({ selector: 'ion-searchbar' })
export class SearchbarNamesDirective implements AfterViewInit {
  private readonly bar = inject<ElementRef<HTMLIonSearchbarElement>>(ElementRef).nativeElement;

  async ngAfterViewInit(): Promise<void> {
    const field = await this.bar.getInputElement?.();
    field?.removeAttribute('aria-label');
    this.bar.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', '清除');
  }
}

/** Hides icons without a label from screen readers. */
@Directive({ selector: 'ion-icon:not([aria-label])', host: { 'aria-hidden': 'true' } })
export class IconHiddenDirective {}

/** Makes the content focusable, so that it can be scrolled with the keyboard. */
@Directive({ selector: 'ion-content' })
export class ScrollFocusDirective implements AfterViewInit {
  private readonly content = inject<ElementRef<HTMLIonContentElement>>(ElementRef).nativeElement;

  async ngAfterViewInit(): Promise<void> {
    const scroller = await this.content.getScrollElement?.();
    if (scroller) scroller.tabIndex = 0;
  }
}

/** Directives that improve the accessibility of Ionic's components. */
export const accessibility = [SearchbarNamesDirective, IconHiddenDirective, ScrollFocusDirective];
