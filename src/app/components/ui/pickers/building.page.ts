import { Component, Input, OnInit, inject } from '@angular/core';
import { DeviceService } from '@app/services/device.service';
import { OverlayService } from '@app/services/overlay.service';
import { Building, Floor } from '@app/services/system.service';

/** Result of `BuildingPage` and `FloorPage`. `data` is missing if nothing was selected. */
export interface PlaceChoice {
  dismissed: { type: 'build'; data?: Building } | { type: 'floor'; data: Floor | null };
}

// eslint-disable-next-line @angular-eslint/component-selector -- keeps its name without the prefix `app`
@Component({ selector: 'building-page', templateUrl: 'building.page.html', styleUrl: 'pickers.scss', standalone: false })
export class BuildingPage implements OnInit {
  /** Id of the building that is selected initially. */
  @Input() id?: number;
  /** Undefined while loading. */
  buildings?: Building[];
  private readonly deviceService = inject(DeviceService);
  private readonly overlays = inject(OverlayService);

  ngOnInit(): void {
    this.loadBuildings();
  }

  loadBuildings(): void {
    this.buildings = undefined;
    this.deviceService.findByProjectList().subscribe((buildings) => (this.buildings = buildings));
  }

  choose(data?: Building): void {
    const choice: PlaceChoice = { dismissed: { type: 'build', data: data?.id === this.id ? undefined : data } };
    void this.overlays.close(choice);
  }
}
