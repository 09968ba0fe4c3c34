import { Component, EventEmitter, Input, Output } from '@angular/core';
import { PlaceChoice, PlaceFilter } from './device-filter';

/** The selects of a filter, for a filter menu. Each choice takes effect at once. */
@Component({
  selector: 'app-device-filter',
  templateUrl: 'device-filter.component.html',
  standalone: false,
})
export class DeviceFilterComponent {
  @Input({ required: true }) filter!: PlaceFilter;
  @Output() readonly changed = new EventEmitter<void>();

  choose(choice: PlaceChoice, value: number | string): void {
    this.filter.choose(choice, value);
    this.changed.emit();
  }
}
