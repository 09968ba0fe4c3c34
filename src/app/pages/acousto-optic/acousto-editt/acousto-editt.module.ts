/*
 * Declares the form to edit an alarm, with the linked-devices module and its screen setup.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { LinkedDevicesModule } from '../alarm-form/linked-devices.component';
import { AcoustoEdittPage } from './acousto-editt.page';

@NgModule({ declarations: [AcoustoEdittPage], imports: [LinkedDevicesModule, screenPage(AcoustoEdittPage)] })
export class AcoustoEdittPageModule {}
