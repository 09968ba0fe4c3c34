import { Component, NgModule } from '@angular/core';
import { DeviceRecordsPage } from '@app/components/devices/device-records/device-records-page';
import { DevicesModule } from '@app/components/devices/devices.module';
import { Hydrants } from '@app/components/devices/hydrants';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-alarm-event',
  templateUrl: '../../../components/devices/device-records/device-records-page.html',
  styleUrl: '../../../components/devices/device-records/device-records-page.scss',
  providers: [{ provide: MonitoredDevices, useExisting: Hydrants }],
  standalone: false,
})
export class HydrantAlarmRecordPage extends DeviceRecordsPage {}

@NgModule({ declarations: [HydrantAlarmRecordPage], imports: [DevicesModule, screenPage(HydrantAlarmRecordPage)] })
export class AlarmEventPageModule {}
