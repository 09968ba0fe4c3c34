import { Component, Input } from '@angular/core';
import { numberOf } from '@app/services/utilities';

export interface RingPart {
  value?: number | null;
}

/**
 * Thin ring whose coloured sections show the size of the `parts`. Grey if all are 0. Projected content is shown in the centre.
 */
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
    // Small sections get at least 1%, so that they are visible.
    const stops = ends.map((end, part) => `${this.colors[part]} 0 ${end && Math.max(1, (end / whole) * 100)}%`);
    return [...stops, '#e0e0e0 0'].join(', ');
  }
}
