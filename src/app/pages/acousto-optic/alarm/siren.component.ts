import { Component, EventEmitter, Input, Output } from '@angular/core';

/** Switch that shows whether an alarm sounds. A tap emits `silenced`; the switch turns off only when the alarm is silent. */
@Component({
  selector: 'app-siren',
  template: `
    <button
      type="button"
      role="switch"
      aria-label="报警声"
      [attr.aria-checked]="isOn"
      [disabled]="!isOn || !canSilence"
      (click)="$event.stopPropagation(); silenced.emit()"
    ></button>
  `,
  styleUrl: 'siren.component.scss',
  standalone: false,
})
export class SirenComponent {
  @Input({ required: true }) isOn = false;
  @Input() canSilence = false;
  @Output() readonly silenced = new EventEmitter<void>();
}
