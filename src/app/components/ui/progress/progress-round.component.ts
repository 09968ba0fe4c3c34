import { Component, Input } from '@angular/core';
import { RingPart } from './ring.component';

export interface RoundData {
  chartName: string;
  /** Missing where it is not known. */
  totalCount?: number;
  textColor: string;
  scircleColor: string[];
  value: RingPart[];
}

/** One count as a part of a whole. */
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
