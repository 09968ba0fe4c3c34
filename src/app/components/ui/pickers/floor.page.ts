/*
 * Modal that loads the floors of one building when it opens and closes with the chosen floor. The
 * answer has the same PlaceChoice shape as that of the building picker, and the type 'floor' tells
 * them apart.
 */
import { Component, Input, OnInit, inject } from '@angular/core';
import { OverlayService } from '@app/services/overlay.service';
import { Building, Floor, SystemService } from '@app/services/system.service';
import { PlaceChoice } from './building.page';

@Component({ selector: 'app-floor', templateUrl: 'floor.page.html', styleUrl: 'pickers.scss', standalone: false })
export class FloorPage implements OnInit {
  /** Building whose floors are shown. Alternatively, only its `id` can be passed. */
  @Input() data?: Building;
  @Input() id?: number;
  /** Undefined while loading. */
  floors?: Floor[];
  private readonly systemService = inject(SystemService);
  private readonly overlays = inject(OverlayService);

  ngOnInit(): void {
    this.loadFloors();
  }

  loadFloors(): void {
    this.floors = undefined;
    // The id input counts only if data gives no id.
    this.systemService.loadFloors(this.data?.id ?? this.id).subscribe((floors) => (this.floors = floors));
  }

  /**
   * With null, the modal closes with a choice without a floor, which leaves the place in
   * PlaceBoxesComponent unchanged.
   */
  choose(data: Floor | null): void {
    const choice: PlaceChoice = { dismissed: { type: 'floor', data } };
    void this.overlays.close(choice);
  }
}
