/*
 * Bundles the slideshow form with its picture input. Importing it also registers the `add` icon
 * with Ionicons, so that templates can refer to the icon by its name.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { add } from 'ionicons/icons';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { AppCarouselPage } from './app-carousel.page';
import { CarouselPhotoComponent } from './carousel-photo.component';

addIcons({ add });

@NgModule({
  declarations: [AppCarouselPage, CarouselPhotoComponent],
  imports: [ComponentsModule, UiModule, screenPage(AppCarouselPage)],
})
export class AppCarouselPageModule {}
