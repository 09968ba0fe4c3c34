import { Component, Input } from '@angular/core';
import { numberOf } from '@app/services/utilities';

export interface RingPart {
  value?: number | null;
}

/** A thin ring whose parts are coloured in turn, around what the host puts into its centre. It is grey while there is nothing. */
@Component({
  selector: 'app-ring',
  template: '<ng-content />',
  styleUrl: 'ring.component.scss',
  host: { '[style.--parts]': 'gradient' },
  standalone: false,
})
export class RingComponent {
  @Input({ required: true }) parts: RingPart[] = [];
  @Input({ required: true }) colors: string[] = [];

  get gradient(): string {
    const ends = this.parts.reduce<number[]>((sums, { value }) => [...sums, (sums.at(-1) ?? 0) + (numberOf(value) ?? 0)], []);
    const whole = ends.at(-1) || 1;
    // One among thousands is still seen.
    const stops = ends.map((end, part) => `${this.colors[part]} 0 ${end && Math.max(1, (end / whole) * 100)}%`);
    return [...stops, '#e0e0e0 0'].join(', ');
  }
}
