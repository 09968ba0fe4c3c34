import { NgModule } from '@angular/core';
import { MapModule } from '@app/components/maps/map.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { FireHydrantnMapPage } from './fire-hydrantn-map.page';

@NgModule({
  declarations: [FireHydrantnMapPage],
  imports: [ComponentsModule, MapModule, UiModule, screenPage(FireHydrantnMapPage)],
})
export class FireHydrantnMapPageModule {}
