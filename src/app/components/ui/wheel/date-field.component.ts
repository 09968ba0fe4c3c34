/*
 * Keeps a date as a string and lets the user replace it with the wheel picker. A click hands the
 * inputs to `WheelService`, and a new result is stored and then emitted. The name `valueChange`
 * allows two-way binding to `value`.
 */
import { Component, EventEmitter, Input, NgModule, Output, inject } from '@angular/core';
import { DateFormat } from './date-columns';
import { WheelModule, WheelService } from './wheel.component';

/**
 * Button that shows a date and opens a date picker. If it has a label, it is a form row. Projected content is shown after the
 * date.
 */
@Component({
  selector: 'app-date-field',
  template: `
    @if (label) {
      <span>{{ label }}</span>
    }
    <button
      type="button"
      class="ui-opener"
      [disabled]="disabled"
      [class.empty]="!value"
      [attr.aria-label]="label ? label + ' ' + (value || placeholder) : null"
      (click)="pick()"
    >
      {{ value || placeholder }}<ng-content />
    </button>
  `,
  styleUrl: 'date-field.component.scss',
  host: { '[class.ui-field]': 'label' },
  standalone: false,
})
export class DateFieldComponent {
  @Input() label = '';
  @Input() format: DateFormat = 'YYYY-MM-DD';
  @Input() value = '';
  @Input() placeholder = '';
  @Input() min?: string;
  @Input() max?: string;
  @Input() monthNames?: readonly string[];
  @Input() disabled = false;
  @Output() readonly valueChange = new EventEmitter<string>();
  private readonly wheels = inject(WheelService);

  async pick(): Promise<void> {
    const { format, value, min, max, monthNames } = this;
    // With an empty `value`, the picker starts at the current date or time.
    const picked = await this.wheels.pickDate({ format, value, min, max, monthNames });
    // The result is undefined after cancelling. Picking the same date again is ignored too, so
    // listeners only hear of real changes.
    if (!picked || picked === value) return;
    // Updates the button even if the parent binds `value` one way and ignores the event.
    this.value = picked;
    this.valueChange.emit(picked);
  }
}

@NgModule({ declarations: [DateFieldComponent], imports: [WheelModule], exports: [DateFieldComponent] })
export class DateFieldModule {}
