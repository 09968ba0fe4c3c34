import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, chevronDown, chevronForward, chevronUp } from 'ionicons/icons';
import { ComponentsModule } from '../../../components/components.module';
import { SlidesModule } from '../../../components/slides/slides.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { HomePage } from './home.page';

addIcons({ checkmarkCircle, chevronDown, chevronForward, chevronUp });

@NgModule({
  declarations: [HomePage],
  imports: [ComponentsModule, SlidesModule, UiModule, screenPage(HomePage)],
})
export class HomePageModule {}
