/*
 * Renders one button per option and keeps the chosen option's value in a two-way model, which a
 * tap replaces.
 */
import { ChangeDetectionStrategy, Component, NgModule, input, model } from '@angular/core';

export interface Option<V> {
  text: string;
  /**
   * Must be unique within a list, since it tracks the rows. It is compared by `===`, so an object
   * must be the same instance to appear checked.
   */
  value: V;
}

/** Radio buttons next to each other. */
@Component({
  selector: 'app-options',
  template: `
    @for (option of options(); track option.value) {
      <button
        type="button"
        class="ui-tick"
        role="radio"
        [attr.aria-checked]="option.value === value()"
        (click)="value.set(option.value)"
      >
        {{ option.text }}
      </button>
    }
  `,
  styleUrl: 'options.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'radiogroup' },
  standalone: false,
})
export class OptionsComponent<V> {
  readonly options = input.required<readonly Option<V>[]>();
  /**
   * While undefined, no button is checked unless an option has that value.
   */
  readonly value = model<V>();
}

@NgModule({ declarations: [OptionsComponent], exports: [OptionsComponent] })
export class OptionsModule {}
