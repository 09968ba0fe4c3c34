import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { StarsModule } from '../stars.component';
import { LevelSettPage } from './level-sett.page';

@NgModule({
  declarations: [LevelSettPage],
  imports: [ComponentsModule, FormModule, StarsModule, UiModule, screenPage(LevelSettPage)],
})
export class LevelSettPageModule {}
