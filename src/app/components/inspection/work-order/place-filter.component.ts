/*
 * Offers buildings and, once one is chosen, its floors. The choice is kept in the `place` object
 * of the parent, which is changed directly, so `changed` carries no value and listeners read
 * `place` instead.
 */
import { Component, EventEmitter, Input, OnInit, Output, inject } from '@angular/core';
import { Building, Floor, SystemService } from '@app/services/system.service';
import type { Place } from './work-order-page';

/** Select fields for a building and one of its floors. */
@Component({
  selector: 'app-place-filter',
  templateUrl: 'place-filter.component.html',
  standalone: false,
})
export class PlaceFilterComponent implements OnInit {
  @Input({ required: true }) place!: Place;
  @Output() readonly changed = new EventEmitter<void>();
  buildings: Building[] = [];
  floors: Floor[] = [];
  readonly buildingOptions = { subHeader: '选择建筑物' };
  readonly floorOptions = { subHeader: '选择楼层' };
  private readonly systemService = inject(SystemService);

  ngOnInit(): void {
    this.systemService.loadBuildings().subscribe((buildings) => (this.buildings = buildings));
  }

  /**
   * Expects the new building in `place` already. The floor is reset before `changed` is emitted,
   * so that listeners never combine it with a floor of the previous building.
   */
  selectBuilding(): void {
    this.place.floorId = -1;
    this.floors = [];
    this.loadFloors();
    this.changed.emit();
  }

  selectFloor(): void {
    this.changed.emit();
  }

  private loadFloors(): void {
    const { buildingId } = this.place;
    this.systemService.loadFloors(buildingId).subscribe((floors) => {
      // If building 4 and then 9 is chosen, a late reply for 4 is dropped, because `place` now
      // holds 9.
      if (buildingId === this.place.buildingId) this.floors = floors;
    });
  }
}
