/*
 * Declares the page that binds an alarm, together with the linked-devices module and its screen
 * setup.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { LinkedDevicesModule } from '../alarm-form/linked-devices.component';
import { AcoustoAddPage } from './acousto-add.page';

@NgModule({ declarations: [AcoustoAddPage], imports: [LinkedDevicesModule, screenPage(AcoustoAddPage)] })
export class AcoustoAddPageModule {}
