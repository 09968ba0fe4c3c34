import { Component, EventEmitter, Input, Output } from '@angular/core';

/** Tells whether an alarm sounds. Where it can be silenced, a tap asks for that; the switch goes off once the alarm is silent. */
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
