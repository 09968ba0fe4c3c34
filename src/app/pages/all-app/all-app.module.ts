/*
 * Bundles the screen of all apps with the UI components and pipes available to its template, and
 * registers it as a page.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { AllAppPage } from './all-app.page';

@NgModule({
  declarations: [AllAppPage],
  imports: [ComponentsModule, PipesModule, UiModule, screenPage(AllAppPage)],
})
export class AllAppPageModule {}
