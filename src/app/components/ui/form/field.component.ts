import { Component, EventEmitter, Input, Output } from '@angular/core';

/**
 * A row of a form that shows a value, or a hint in its place. Where somebody listens for `picked`, a tap anywhere on the row
 * emits it. A button of the class `tool` may be put inside.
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
      <span class="value" [class.unset]="!value">{{ text }}</span>
    }
    <ng-content />
  `,
  styleUrl: 'field.component.scss',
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
