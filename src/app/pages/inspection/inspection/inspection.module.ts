import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { caretDownOutline } from 'ionicons/icons';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FilterMenuModule } from '@app/components/lists/filter-menu/filter-menu.component';
import { PickersModule } from '@app/components/ui/pickers/pickers.module';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { InspectionPage } from './inspection.page';

addIcons({ caretDownOutline });

@NgModule({
  declarations: [InspectionPage],
  imports: [
    BackButtonModule,
    ComponentsModule,
    DatePickerModule,
    FilterMenuModule,
    PickersModule,
    PopoversModule,
    UiModule,
    screenPage(InspectionPage),
  ],
})
export class InspectionPageModule {}
