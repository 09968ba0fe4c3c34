/*
 * Bundles the guide's page with the slides and shared UI modules, and passes that page to
 * screenPage.
 */
import { NgModule } from '@angular/core';
import { SlidesModule } from '@app/components/ui/slides/slides.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { SliderPage } from './slider.page';

@NgModule({ declarations: [SliderPage], imports: [SlidesModule, UiModule, screenPage(SliderPage)] })
export class SliderPageModule {}
