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

/** The buildings and floors of a work order, behind a handle at the screen's edge. What it holds stands above the list. */
@Component({
  selector: 'app-floor-menu',
  templateUrl: 'floor-menu.component.html',
  styleUrl: 'floor-menu.component.scss',
  standalone: false,
})
export class FloorMenuComponent {
  @Input({ required: true }) contentId!: string;
  @Input() buildings: PlanBuilding[] = [];
  /** The floor that is shown, where one is. */
  @Input() floorId?: number;
  @Output() readonly choose = new EventEmitter<FloorChoice>();
  @Output() readonly scan = new EventEmitter<void>();
  /** Floors that did not come are asked for again. */
  @Output() readonly again = new EventEmitter<void>();
  readonly isMissing = isMissing;
  @ViewChild(IonMenu) private readonly menu!: IonMenu;

  /** Screens further down the stack may have switched this menu off for theirs. */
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
