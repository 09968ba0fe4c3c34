/*
 * Declares the small shared widgets and exports them to the modules that import this one. The
 * chart and pipe modules serve the templates in here and aren't passed on.
 */
import { NgModule } from '@angular/core';
import { BatteryComponent } from './battery/battery.component';
import { ChartModule } from './chart/chart.component';
import { NoDataComponent } from './no-data/no-data.component';
import { PipesModule } from './pipes/pipes.module';
import { ProgressBarComponent } from './progress/progress-bar.component';
import { ProgressCircleComponent } from './progress/progress-circle.component';
import { ProgressRoundComponent } from './progress/progress-round.component';
import { RingComponent } from './progress/ring.component';
import { RefresherComponent } from './refresher/refresher.component';
import { ScrollTotalComponent } from './scroll-total/scroll-total.component';
import { StatusComponent } from './status/status.component';

/**
 * Used for both declarations and exports, so a widget added here is available outside at once.
 * `RingComponent` is declared separately, so other modules can't use its tag.
 */
const widgets = [
  BatteryComponent,
  NoDataComponent,
  ProgressBarComponent,
  ProgressCircleComponent,
  ProgressRoundComponent,
  RefresherComponent,
  ScrollTotalComponent,
  StatusComponent,
];

/** The small widgets that lists and cards of every feature show. */
@NgModule({ declarations: [...widgets, RingComponent], imports: [ChartModule, PipesModule], exports: widgets })
export class ComponentsModule {}
