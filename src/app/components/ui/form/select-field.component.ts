import { Component, computed, input, model } from '@angular/core';
import type { Option } from '@app/components/ui/options/options.component';

/** Form row in which the user selects one of a few options. */
@Component({
  selector: 'app-select-field',
  template: `
    <span>{{ label() }}</span>
    <ion-select
      okText="确定"
      cancelText="取消"
      [attr.aria-label]="label()"
      [placeholder]="'请选择' + label()"
      [interfaceOptions]="dialog()"
      [disabled]="disabled()"
      [value]="value()"
      (ionChange)="value.set($event.detail.value)"
    >
      @for (option of options(); track option.value) {
        <ion-select-option [value]="option.value">{{ option.text }}</ion-select-option>
      }
    </ion-select>
  `,
  host: { class: 'ui-field' },
  standalone: false,
})
export class SelectFieldComponent<V> {
  readonly label = input.required<string>();
  readonly options = input.required<readonly Option<V>[]>();
  readonly disabled = input(false);
  /** The heading of the dialog, if it differs from the label. */
  readonly header = input<string>();
  readonly value = model<V>();
  readonly dialog = computed(() => ({ header: this.header() ?? this.label() }));
}
