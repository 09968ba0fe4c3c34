/*
 * Declares the page with the details of an alarm, with the shared alarm module and screen setup.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { AlarmModule } from '../alarm/alarm.module';
import { AcoustoDetailsPage } from './acousto-details.page';

@NgModule({ declarations: [AcoustoDetailsPage], imports: [AlarmModule, screenPage(AcoustoDetailsPage)] })
export class AcoustoDetailsPageModule {}
