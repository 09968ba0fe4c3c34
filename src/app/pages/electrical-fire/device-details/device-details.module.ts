/*
 * Gathers the details page of an electrical-fire monitor and its charts of readings in one Angular
 * module. The imports bring in the shared parts for event lists, charts, devices and periods.
 */
import { NgModule } from '@angular/core';
import { ChartModule } from '@app/components/charts/chart.component';
import { AcoustoEventListModule } from '@app/components/devices/alarm-events/acousto-event-list.component';
import { DevicesModule } from '@app/components/devices/devices.module';
import { PeriodModule } from '@app/components/devices/period/period.component';
import { screenPage } from '@app/screen';
import { ElectricDeviceDetailsPage } from './device-details.page';
import { ReadingChartsComponent } from './reading-charts.component';

@NgModule({
  declarations: [ElectricDeviceDetailsPage, ReadingChartsComponent],
  imports: [AcoustoEventListModule, ChartModule, DevicesModule, PeriodModule, screenPage(ElectricDeviceDetailsPage)],
})
export class DeviceDetailsPageModule {}
