/*
 * Derives the width and colour of the bar from `value`, which may be 85 or "85%". A value without
 * a number gives width 0 and red.
 */
import { Component, Input } from '@angular/core';

/** Battery icon whose width and colour depend on the charge in percent. */
@Component({
  selector: 'app-battery',
  template: '<span [style.width.%]="width"></span>',
  styleUrl: 'battery.component.scss',
  host: { '[style.color]': 'color', role: 'img', '[attr.aria-label]': '"电量" + width + "%"' },
  standalone: false,
})
export class BatteryComponent {
  @Input() value: number | string = '100%';

  get width(): number {
    return Math.min(Math.max(parseFloat(`${this.value}`) || 0, 0), 100);
  }

  /**
   * Both limits belong to the lower colour: 60 is yellow and 30 is red.
   */
  get color(): string {
    const level = parseInt(`${this.value}`, 10);
    if (level > 60) return 'rgb(32,219,66)';
    return level > 30 ? 'rgb(240,199,46)' : 'rgb(219,40,17)';
  }
}
