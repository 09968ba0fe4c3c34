import { NgModule } from '@angular/core';
import { DevicesModule } from '@app/components/devices/devices.module';
import { SirenComponent } from './siren.component';

/** What the screens of acousto-optic alarms are made of. */
@NgModule({ declarations: [SirenComponent], exports: [DevicesModule, SirenComponent] })
export class AlarmModule {}
