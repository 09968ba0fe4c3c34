/*
 * Declares the plan page with the floor menu and the canvas that its template can use.
 * `PlanSceneModule`, which brings in pixi.js, is imported here and not by the module of the map
 * page.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { FloorMenuModule } from '@app/pages/plan/floor-menu/floor-menu.component';
import { PlanSceneModule } from '@app/pages/plan/plan-scene/plan-scene.component';
import { PlanPage } from './plan.page';

@NgModule({
  declarations: [PlanPage],
  imports: [UiModule, ComponentsModule, FloorMenuModule, PlanSceneModule, screenPage(PlanPage)],
})
export class PlanPageModule {}
