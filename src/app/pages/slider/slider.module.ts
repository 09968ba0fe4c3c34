import { NgModule } from '@angular/core';
import { SlidesModule } from '../../components/slides/slides.component';
import { UiModule } from '../../components/ui.module';
import { screenPage } from '../../screen';
import { SliderPage } from './slider.page';

@NgModule({ declarations: [SliderPage], imports: [SlidesModule, UiModule, screenPage(SliderPage)] })
export class SliderPageModule {}
