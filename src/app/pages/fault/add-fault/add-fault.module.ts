/*
 * Bundles the fault report page with the UI modules its templates draw on. AddFaultPage and
 * DeviceFaultComponent are declared together because the page holds one DeviceFaultComponent per
 * device row, while the check point picker comes in through its own module, since the page opens
 * it as a modal.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { PhotoModule } from '@app/components/ui/photo/photo.module';
import { PickersModule } from '@app/components/ui/pickers/pickers.module';
import { PictureModule } from '@app/components/ui/picture/picture.directive';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { FaultPointPickerModule } from '../fault-point-picker.component';
import { AddFaultPage } from './add-fault.page';
import { DeviceFaultComponent } from './device-fault.component';

@NgModule({
  declarations: [AddFaultPage, DeviceFaultComponent],
  imports: [
    ComponentsModule,
    FaultPointPickerModule,
    FormModule,
    PhotoModule,
    PickersModule,
    PictureModule,
    UiModule,
    screenPage(AddFaultPage),
  ],
})
export class AddFaultPageModule {}
