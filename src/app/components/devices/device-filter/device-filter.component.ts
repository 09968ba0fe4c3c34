import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PlaceChoice, PlaceFilter } from './device-filter';

/** The selects of a filter, in a filter menu. Each choice takes effect at once. */
@Component({
  selector: 'app-device-filter',
  templateUrl: 'device-filter.component.html',
  standalone: false,
})
export class DeviceFilterComponent {
  @Input({ required: true }) filter!: PlaceFilter;
  @Output() readonly changed = new EventEmitter<void>();

  constructor() {
    inject(FilterMenuComponent)
      .opened.pipe(takeUntilDestroyed())
      .subscribe(() => this.filter.open());
  }

  choose(choice: PlaceChoice, value: number | string): void {
    this.filter.choose(choice, value);
    this.changed.emit();
  }
}
