import { ChangeDetectionStrategy, Component, inject, input, model } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { OverlayService } from '@app/services/overlay.service';
import { Building, Floor } from '@app/services/system.service';
import { BuildingPage, PlaceChoice } from './building.page';
import { FloorPage } from './floor.page';

export interface Place {
  building?: Building;
  floor?: Floor;
}

/** Two boxes in a filter menu for selecting a building and a floor. Selecting another building clears the floor. */
@Component({
  selector: 'app-place-boxes',
  template: `
    <button type="button" class="box" [class.empty]="!place().building" (click)="selectBuilding()">
      {{ place().building?.buildingName ?? '请选择建筑物' }}
    </button>
    <button type="button" class="box" [class.empty]="!place().floor" (click)="selectFloor()">
      {{ place().floor?.floorName ?? anyFloor() }}
    </button>
  `,
  styles: `
    :host {
      display: block;
      margin-bottom: var(--space-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class PlaceBoxesComponent {
  readonly place = model.required<Place>();
  /** Text of the floor box while no floor is selected. */
  readonly anyFloor = input('请选择楼层');
  /** Message if the user taps the floor box before selecting a building. */
  readonly missing = input('请选择建筑物');
  private readonly overlays = inject(OverlayService);
  private readonly basePageService = inject(BasePageService);

  async selectBuilding(): Promise<void> {
    const inputs = { id: this.place().building?.id };
    const choice = await this.overlays.modal<PlaceChoice, BuildingPage>(BuildingPage, inputs);
    if (choice?.dismissed.type === 'build' && choice.dismissed.data) this.place.set({ building: choice.dismissed.data });
  }

  async selectFloor(): Promise<void> {
    const { building } = this.place();
    if (!building) return this.basePageService.toast({ message: this.missing() });
    const choice = await this.overlays.modal<PlaceChoice, FloorPage>(FloorPage, { data: building });
    if (choice?.dismissed.type === 'floor' && choice.dismissed.data) this.place.set({ building, floor: choice.dismissed.data });
  }
}
