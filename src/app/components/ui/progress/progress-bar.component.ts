import { Component, Input } from '@angular/core';
import { numberOf, percentageNum } from '@app/services/utilities';

/** Progress bar with the percentage above it. */
@Component({
  selector: 'app-progress-bar',
  templateUrl: 'progress-bar.component.html',
  styleUrl: 'progress-bar.component.scss',
  standalone: false,
})
export class ProgressBarComponent {
  @Input() numerator = 0;
  @Input() denominator = 0;
  /** The percentage, if it is known without calculation. */
  @Input() rate?: number;

  get percent(): number {
    return numberOf(this.rate) ?? percentageNum(this.numerator || 0, this.denominator || 0);
  }

  /** Position of the label in percent, limited so that the label does not stick out. */
  get labelPosition(): number {
    return Math.min(Math.max(this.percent, 3), 95);
  }
}
