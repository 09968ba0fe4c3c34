import { NgModule } from '@angular/core';
import { DevicesModule } from '@app/components/devices/devices.module';
import { SirenComponent } from './siren.component';

/** Shared by the screens of acousto-optic alarms. */
@NgModule({ declarations: [SirenComponent], exports: [DevicesModule, SirenComponent] })
export class AlarmModule {}
