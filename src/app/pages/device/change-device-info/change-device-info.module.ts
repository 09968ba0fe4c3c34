/*
 * Bundles the check point search with the select controls and list components for its template,
 * and passes the page to `screenPage`.
 */
import { NgModule } from '@angular/core';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { ListsModule } from '@app/components/lists/lists.module';
import { screenPage } from '@app/screen';
import { ChangeDeviceInfoPage } from './change-device-info.page';

@NgModule({
  declarations: [ChangeDeviceInfoPage],
  imports: [IonSelect, IonSelectOption, ListsModule, screenPage(ChangeDeviceInfoPage)],
})
export class ChangeDeviceInfoPageModule {}
