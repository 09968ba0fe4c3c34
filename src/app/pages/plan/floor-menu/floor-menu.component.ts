import { Component, EventEmitter, Input, NgModule, Output, ViewChild } from '@angular/core';
import { IonMenu } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { chevronBack, chevronDown, chevronForward } from 'ionicons/icons';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { PlanBuilding, PlanFloor } from '@app/services/plan.service';
import { isMissing } from '@app/services/request/readers';

addIcons({ chevronBack, chevronDown, chevronForward });

export interface FloorChoice {
  building: PlanBuilding;
  floor: PlanFloor;
}

/** Side menu with the buildings and floors of a work order. Projected content is shown above the list. */
@Component({
  selector: 'app-floor-menu',
  templateUrl: 'floor-menu.component.html',
  styleUrl: 'floor-menu.component.scss',
  standalone: false,
})
export class FloorMenuComponent {
  @Input({ required: true }) contentId!: string;
  @Input() buildings: PlanBuilding[] = [];
  @Input() floorId?: number;
  @Output() readonly choose = new EventEmitter<FloorChoice>();
  @Output() readonly scan = new EventEmitter<void>();
  /** Emits when the user wants to reload floors after an error. */
  @Output() readonly again = new EventEmitter<void>();
  readonly isMissing = isMissing;
  @ViewChild(IonMenu) private readonly menu!: IonMenu;

  /** Enables the menu first, because the menu of another screen may have disabled it. */
  openMenu(): void {
    this.menu.disabled = false;
    void this.menu.open();
  }

  closeMenu(): void {
    void this.menu.close();
  }

  toggleFloor(building: PlanBuilding): void {
    building.hideFloors = !building.hideFloors;
  }

  counts({ checkPointNum, undetectedNum }: PlanBuilding | PlanFloor): string {
    return ` (${checkPointNum ?? '-'}/${undetectedNum ?? '-'})`;
  }
}

@NgModule({ declarations: [FloorMenuComponent], imports: [ComponentsModule, UiModule], exports: [FloorMenuComponent] })
export class FloorMenuModule {}
