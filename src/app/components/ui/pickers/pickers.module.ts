/*
 * Bundles the building and floor pickers with the modules they import, and registers two icons as
 * soon as it is loaded. The place boxes are the only export: they open the building and floor
 * pages by class through the overlay service, which needs no selector.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronDown, chevronUp } from 'ionicons/icons';
import { ComponentsModule } from '@app/components/ui/components.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { UiModule } from '@app/components/ui/ui.module';
import { BuildingFloorPage } from './building-floor.page';
import { BuildingPage } from './building.page';
import { FloorPage } from './floor.page';
import { PlaceBoxesComponent } from './place-boxes.component';

addIcons({ chevronDown, chevronUp });

/** Modals for selecting a building or floor. Screens that open them must import this module. */
@NgModule({
  declarations: [BuildingFloorPage, BuildingPage, FloorPage, PlaceBoxesComponent],
  imports: [ComponentsModule, ModalHeaderModule, UiModule],
  exports: [PlaceBoxesComponent],
})
export class PickersModule {}
