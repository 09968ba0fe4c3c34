import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { FloorMenuModule } from '../floor-menu/floor-menu.component';
import { PlanSceneModule } from '../plan-scene/plan-scene.component';
import { PlanPage } from './plan.page';

@NgModule({
  declarations: [PlanPage],
  imports: [UiModule, BackButtonModule, FloorMenuModule, PlanSceneModule, screenPage(PlanPage)],
})
export class PlanPageModule {}
