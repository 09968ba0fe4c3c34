import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { FloorMenuModule } from '../floor-menu/floor-menu.component';
import { PlanMapPage } from './map.page';

@NgModule({ declarations: [PlanMapPage], imports: [UiModule, BackButtonModule, FloorMenuModule, screenPage(PlanMapPage)] })
export class MapPageModule {}
