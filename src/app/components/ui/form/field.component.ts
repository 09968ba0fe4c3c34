import { Component, EventEmitter, Input, Output } from '@angular/core';

/**
 * Form row with a label and a value, or a hint if there is no value. If the parent listens to `picked`, the whole row is a
 * button that opens a picker. A projected button with the class `tool` is shown at the end.
 */
@Component({
  selector: 'app-field',
  template: `
    <span>{{ label }}</span>
    @if (picked.observed) {
      <button
        type="button"
        class="ui-opener"
        [class.empty]="!value"
        [attr.aria-label]="label + ' ' + text"
        (click)="picked.emit()"
      >
        {{ text }}
      </button>
    } @else {
      <span [class.hint]="!value">{{ text }}</span>
    }
    <ng-content />
  `,
  host: { class: 'ui-field' },
  standalone: false,
})
export class FieldComponent {
  @Input({ required: true }) label = '';
  @Input() value?: string | null;
  @Input() hint?: string;
  @Output() readonly picked = new EventEmitter<void>();

  get text(): string {
    return this.value || (this.hint ?? (this.picked.observed ? `请选择${this.label}` : '自动带出'));
  }
}
