import { Component, Input, OnInit, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { OverlayService } from '@app/services/overlay.service';
import { isMissing } from '@app/services/request/readers';
import { Building, Floor, SystemService } from '@app/services/system.service';

export interface BuildingFloorChoice {
  building: Building;
  floor: Floor;
}

/** Modal for selecting a floor. The buildings are an accordion in which one building at a time shows its floors. */
@Component({ selector: 'app-select-floor', templateUrl: 'building-floor.page.html', styleUrl: 'pickers.scss', standalone: false })
export class BuildingFloorPage implements OnInit {
  /** Initial selection. */
  @Input() buildingId?: number;
  @Input() buildingFloorId?: number;
  /** Loads the floors of a building; by default all of them. */
  @Input() floorsOf?: (buildingId: number) => Observable<Floor[]>;
  /** Whether floors without matching devices are disabled. */
  @Input() greysOut = false;
  /** Undefined while loading. */
  buildings?: Building[];
  readonly floors = new Map<number, Floor[]>();
  /** Index of the unfolded building, or -1. */
  showIndex = 0;
  readonly isMissing = isMissing;
  private readonly systemService = inject(SystemService);
  private readonly overlays = inject(OverlayService);

  ngOnInit(): void {
    this.loadBuildings();
  }

  loadBuildings(): void {
    this.buildings = undefined;
    this.systemService.loadBuildings().subscribe((list) => {
      this.buildings = list;
      this.showIndex = Math.max(
        list.findIndex(({ id }) => id === this.buildingId),
        0,
      );
      if (list.length) this.loadFloors(list[this.showIndex]);
    });
  }

  toggle(index: number, building: Building): void {
    if (!this.floors.has(building.id)) this.loadFloors(building);
    this.showIndex = index === this.showIndex ? -1 : index;
  }

  choose(building: Building, floor: Floor): void {
    this.buildingFloorId = floor.id;
    const choice: BuildingFloorChoice = { building, floor };
    void this.overlays.close(choice);
  }

  close(): void {
    void this.overlays.close();
  }

  loadFloors({ id }: Building): void {
    this.floors.delete(id);
    const floors = this.floorsOf?.(id) ?? this.systemService.loadFloors(id);
    floors.subscribe((found) => this.floors.set(id, found));
  }
}
