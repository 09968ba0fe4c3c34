import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../components/back-button/back-button.component';
import { ComponentsModule } from '../../components/components.module';
import { PipesModule } from '../../components/pipes/pipes.module';
import { UiModule } from '../../components/ui.module';
import { screenPage } from '../../screen';
import { AllAppPage } from './all-app.page';

@NgModule({
  declarations: [AllAppPage],
  imports: [BackButtonModule, ComponentsModule, PipesModule, UiModule, screenPage(AllAppPage)],
})
export class AllAppPageModule {}
