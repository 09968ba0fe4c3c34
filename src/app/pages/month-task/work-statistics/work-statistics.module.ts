/*
 * Bundles the monthly statistics screen with its share popover, its button for more rows, and the
 * chart and date field it uses.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { alertCircle, checkmarkCircle, chevronDown, chevronForward, settings, shareSocial, swapVertical } from 'ionicons/icons';
import { ChartModule } from '@app/components/charts/chart.component';
import { RegistryModule } from '@app/components/devices/registry/registry.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { MoreRowsComponent } from './more-rows.component';
import { ReportSharePopoverComponent } from './report-share-popover.component';
import { WorkStatisticsPage } from './work-statistics.page';

// Icons must be registered before `ion-icon` can find them by name. This runs when the module is
// loaded; `chevronDown`, for example, serves as `chevron-down` in the button for more rows.
addIcons({ alertCircle, checkmarkCircle, chevronDown, chevronForward, settings, shareSocial, swapVertical });

@NgModule({
  declarations: [MoreRowsComponent, ReportSharePopoverComponent, WorkStatisticsPage],
  imports: [ChartModule, DateFieldModule, RegistryModule, screenPage(WorkStatisticsPage)],
})
export class WorkStatisticsPageModule {}
