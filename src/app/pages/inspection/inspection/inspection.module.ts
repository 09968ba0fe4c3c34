import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { PickersModule } from '@app/components/ui/pickers/pickers.module';
import { PictureModule } from '@app/components/ui/picture/picture.directive';
import { screenPage } from '@app/screen';
import { InspectionPage } from './inspection.page';

@NgModule({
  declarations: [InspectionPage],
  imports: [ListsModule, DatePickerModule, PickersModule, PictureModule, screenPage(InspectionPage)],
})
export class InspectionPageModule {}
