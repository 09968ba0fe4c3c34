import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { addIcons } from 'ionicons';
import { caretDownOutline } from 'ionicons/icons';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { PickersModule } from '@app/components/ui/pickers/pickers.module';
import { PictureModule } from '@app/components/ui/picture/picture.directive';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { screenPage } from '@app/screen';
import { InspectionPage } from './inspection.page';

addIcons({ caretDownOutline });

@NgModule({
  declarations: [InspectionPage],
  imports: [ListsModule, DatePickerModule, PickersModule, PictureModule, PopoversModule, screenPage(InspectionPage)],
})
export class InspectionPageModule {}
