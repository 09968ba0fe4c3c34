import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { caretDownOutline } from 'ionicons/icons';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { DatePickerModule } from '../../../components/calendar/date-picker.module';
import { ComponentsModule } from '../../../components/components.module';
import { FilterMenuModule } from '../../../components/filter-menu/filter-menu.component';
import { PickersModule } from '../../../components/pickers/pickers.module';
import { PopoversModule } from '../../../components/popovers/popovers.module';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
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
