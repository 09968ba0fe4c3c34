/*
 * Declares the map page and hands it to `screenPage`, next to the modules whose components the
 * template of the page can use.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { FloorMenuModule } from '@app/pages/plan/floor-menu/floor-menu.component';
import { PlanMapPage } from './map.page';

@NgModule({
  declarations: [PlanMapPage],
  imports: [UiModule, ComponentsModule, FloorMenuModule, screenPage(PlanMapPage)],
})
export class MapPageModule {}
