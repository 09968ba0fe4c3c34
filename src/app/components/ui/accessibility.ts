import { AfterViewInit, Directive, ElementRef, inject } from '@angular/core';

/** Lets screen readers tell a search field by its placeholder, and its button in Chinese: the UI kit names both in English. */
@Directive({ selector: 'ion-searchbar' })
export class SearchbarNamesDirective implements AfterViewInit {
  private readonly bar = inject<ElementRef<HTMLIonSearchbarElement>>(ElementRef).nativeElement;

  async ngAfterViewInit(): Promise<void> {
    const field = await this.bar.getInputElement?.();
    field?.removeAttribute('aria-label');
    this.bar.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', '清除');
  }
}

/** An icon without a name is there for the eye alone. */
@Directive({ selector: 'ion-icon:not([aria-label])', host: { 'aria-hidden': 'true' } })
export class IconHiddenDirective {}

/** What a spinner says to the eye. */
@Directive({ selector: 'ion-spinner:not([aria-label])', host: { 'aria-label': '加载中...' } })
export class SpinnerNameDirective {}

/** Lets a keyboard scroll a screen, also one on which there is nothing to tap. */
@Directive({ selector: 'ion-content' })
export class ScrollFocusDirective implements AfterViewInit {
  private readonly content = inject<ElementRef<HTMLIonContentElement>>(ElementRef).nativeElement;

  async ngAfterViewInit(): Promise<void> {
    const scroller = await this.content.getScrollElement?.();
    if (scroller) scroller.tabIndex = 0;
  }
}

/** What the UI kit's parts lack for those who don't see or touch the screen. */
export const accessibility = [SearchbarNamesDirective, IconHiddenDirective, SpinnerNameDirective, ScrollFocusDirective];
