/*
 * Bundles the statistics page with the chart and registry modules, and registers its icons.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { business, checkmarkCircle, chevronForward, informationCircle } from 'ionicons/icons';
import { ChartModule } from '@app/components/charts/chart.component';
import { RegistryModule } from '@app/components/devices/registry/registry.module';
import { screenPage } from '@app/screen';
import { SummaryPage } from './summary.page';

// Runs once when this module is first imported, so that ion-icon can find the four icons by name.
addIcons({ business, checkmarkCircle, chevronForward, informationCircle });

@NgModule({ declarations: [SummaryPage], imports: [ChartModule, RegistryModule, screenPage(SummaryPage)] })
export class SummaryPageModule {}
