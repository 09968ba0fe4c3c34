import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { PhotoModule } from '@app/components/ui/photo/photo.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { AddRecordPage } from './add-record.page';

@NgModule({
  declarations: [AddRecordPage],
  imports: [ComponentsModule, FormModule, PhotoModule, UiModule, screenPage(AddRecordPage)],
})
export class AddRecordPageModule {}
