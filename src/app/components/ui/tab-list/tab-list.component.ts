import { Component, Directive, inject, input, model, output } from '@angular/core';

/** Row of tabs that switches the content below. It contains one `button[appTab]` for each value. */
@Component({
  selector: 'app-tab-list',
  template: '<ng-content />',
  host: { role: 'tablist' },
})
export class TabListComponent<T> {
  readonly value = model.required<T>();
  /** Emits the value when the user taps the selected tab. */
  readonly tappedAgain = output<T>();

  select(value: T): void {
    if (value === this.value()) this.tappedAgain.emit(value);
    else this.value.set(value);
  }
}

/** Tab of an `app-tab-list`. The input is its value. */
@Directive({
  selector: 'button[appTab]',
  host: {
    type: 'button',
    role: 'tab',
    '[attr.aria-selected]': 'appTab() === list.value()',
    '(click)': 'list.select(appTab())',
  },
})
export class TabDirective {
  readonly appTab = input.required<unknown>();
  protected readonly list = inject<TabListComponent<unknown>>(TabListComponent);
}
