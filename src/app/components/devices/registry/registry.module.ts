import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { PictureModule } from '@app/components/ui/picture/picture.directive';
import { UiModule } from '@app/components/ui/ui.module';
import { DevicePictureComponent } from './device-picture.component';

/** Components for the screens that register check points and devices. */
@NgModule({
  declarations: [DevicePictureComponent],
  imports: [PictureModule],
  exports: [ComponentsModule, DevicePictureComponent, UiModule],
})
export class RegistryModule {}
