/*
 * Connects a PlaceFilter to the filter menu around it: opening the menu loads missing options, and
 * picking an option updates the filter before listeners are told.
 */
import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { PickOneService } from '@app/components/devices/device-form/pick-one.component';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { isMissing } from '@app/services/request/readers';
import { PlaceChoice, PlaceFilter } from './device-filter';

/** Fields of a device filter, for a filter menu. Each selection is applied immediately. */
@Component({
  selector: 'app-device-filter',
  templateUrl: 'device-filter.component.html',
  standalone: false,
})
export class DeviceFilterComponent {
  @Input({ required: true }) filter!: PlaceFilter;
  @Output() readonly changed = new EventEmitter<void>();
  private readonly picker = inject(PickOneService);

  constructor() {
    // The callback reads the input when the menu opens, because inputs are not set yet in the
    // constructor.
    inject(FilterMenuComponent)
      .opened.pipe(takeUntilDestroyed())
      .subscribe(() => this.filter.open());
  }

  async choose(choice: PlaceChoice): Promise<void> {
    // A failed result is passed on as it is, since wrapping it in a new array would hide the
    // failure.
    const offered = choice.offered.pipe(map((options) => (isMissing(options) ? options : [choice.everything, ...options])));
    const picked = await this.picker.pick(choice.heading, offered, ({ text }) => text, { id: choice.value });
    // Choosing the current option again would clear the fields below it.
    if (!picked || picked.id === choice.value) return;
    this.filter.choose(choice, picked.id);
    this.changed.emit();
  }
}
