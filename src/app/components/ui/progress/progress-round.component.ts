import { Component, Input } from '@angular/core';
import { RingPart } from './ring.component';

export interface RoundData {
  chartName: string;
  /** Undefined if unknown. */
  totalCount?: number;
  textColor: string;
  scircleColor: string[];
  value: RingPart[];
}

/** Ring that shows one count as a share of the total. */
@Component({
  selector: 'app-progress-round',
  templateUrl: 'progress-round.component.html',
  styleUrl: 'progress-round.component.scss',
  standalone: false,
})
export class ProgressRoundComponent {
  @Input() name = '';
  @Input({ required: true }) data!: RoundData;
}
