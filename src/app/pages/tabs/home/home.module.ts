/*
 * Bundles the home page with the components for its template, and registers the icons before the
 * page can be created.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, chevronDown, chevronForward, chevronUp } from 'ionicons/icons';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FittedDirective } from '@app/components/ui/fitted.directive';
import { SlidesModule } from '@app/components/ui/slides/slides.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { HomePage } from './home.page';

// Runs once, when this module is first loaded. Icons used by name must be registered, so a new one
// belongs in this list too.
addIcons({ checkmarkCircle, chevronDown, chevronForward, chevronUp });

@NgModule({
  declarations: [HomePage],
  imports: [ComponentsModule, FittedDirective, SlidesModule, UiModule, screenPage(HomePage)],
})
export class HomePageModule {}
