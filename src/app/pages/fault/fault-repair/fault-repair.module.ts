/*
 * Bundles the page that lists repair work orders with the two components declared beside it, one
 * for the filter and one for the reports still waiting to be sent. All three are declared here, so
 * whatever their templates use has to come in through `imports`. The route `fault-repair` loads
 * the exported class.
 */
import { NgModule } from '@angular/core';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { ListsModule } from '@app/components/lists/lists.module';
import { PickersModule } from '@app/components/ui/pickers/pickers.module';
import { PictureModule } from '@app/components/ui/picture/picture.directive';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { FaultPointPickerModule } from '../fault-point-picker.component';
import { OrderStateModule } from '../order-state.component';
import { FaultFilterComponent } from './fault-filter.component';
import { FaultRepairPage } from './fault-repair.page';
import { WaitingReportsComponent } from './waiting-reports.component';

@NgModule({
  declarations: [FaultFilterComponent, FaultRepairPage, WaitingReportsComponent],
  imports: [
    DateFieldModule,
    FaultPointPickerModule,
    IonSelect,
    IonSelectOption,
    ListsModule,
    OrderStateModule,
    PickersModule,
    PictureModule,
    PopoversModule,
    screenPage(FaultRepairPage),
  ],
})
export class FaultRepairPageModule {}
