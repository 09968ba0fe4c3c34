import { Component, Input } from '@angular/core';
import { percentageNum } from '@app/services/utilities';

/** How much of something is done, as a bar with its share above the end of the filled part. */
@Component({
  selector: 'app-progress-bar',
  templateUrl: 'progress-bar.component.html',
  styleUrl: 'progress-bar.component.scss',
  standalone: false,
})
export class ProgressBarComponent {
  @Input() numerator = 0;
  @Input() denominator = 0;

  get percent(): number {
    return percentageNum(this.numerator || 0, this.denominator || 0);
  }

  /** Where the label stands, so that it never leaves the bar's ends. */
  get labelPosition(): number {
    return Math.min(Math.max(this.percent, 3), 95);
  }
}
