/*
 * Declares the live alarm list and imports the modules for alarm events and for alarms, plus its
 * screen setup.
 */
import { NgModule } from '@angular/core';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { screenPage } from '@app/screen';
import { AlarmModule } from '../alarm/alarm.module';
import { AcoustoDevicePage } from './acousto-device.page';

@NgModule({ declarations: [AcoustoDevicePage], imports: [AlarmEventsModule, AlarmModule, screenPage(AcoustoDevicePage)] })
export class AcoustoDevicePageModule {}
