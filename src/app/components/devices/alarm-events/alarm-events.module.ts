/*
 * Bundles the event components with the charts, device tools and period picker that go with them,
 * so that a screen's module gets all of them from one import.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronDown, closeCircle } from 'ionicons/icons';
import { ChartModule } from '@app/components/charts/chart.component';
import { FaultBarChartModule } from '@app/components/charts/fault-bar-chart.component';
import { DeviceToolsModule } from '@app/components/devices/device-tools.module';
import { PeriodModule } from '@app/components/devices/period/period.component';
import { BatchButtonsComponent } from './batch-buttons.component';
import { DeviceSummaryComponent } from './device-summary.component';
import { EventChartsComponent } from './event-charts.component';
import { EventFiltersComponent } from './event-filters.component';
import { EventListComponent } from './event-list.component';
import { EventRowComponent } from './event-row.component';

// Registers the icons as a side effect of loading this module, so that templates can refer to them
// by name.
addIcons({ chevronDown, closeCircle });

/**
 * Serves as both the declarations and part of the exports, so a component added here is also
 * visible to importing modules.
 */
const parts = [
  BatchButtonsComponent,
  DeviceSummaryComponent,
  EventChartsComponent,
  EventFiltersComponent,
  EventListComponent,
  EventRowComponent,
];

@NgModule({
  declarations: parts,
  imports: [ChartModule, DeviceToolsModule, FaultBarChartModule, PeriodModule],
  exports: [...parts, ChartModule, DeviceToolsModule, FaultBarChartModule, PeriodModule],
})
export class AlarmEventsModule {}
