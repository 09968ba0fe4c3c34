/*
 * Bundles the shared widgets so that a screen's module gets them with one import. The
 * accessibility directives, `SpinnerComponent` and the pipes are imported for the widgets' own
 * templates and not passed on, so a module that needs them in its templates must import them
 * itself.
 */
import { NgTemplateOutlet } from '@angular/common';
import { NgModule } from '@angular/core';
import { IonIcon } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { addCircle, refresh, removeCircle } from 'ionicons/icons';
import { BatteryComponent } from './battery/battery.component';
import { DragComponent } from './drag/drag.component';
import { LiveStateComponent } from './live-state/live-state.component';
import { accessibility } from './accessibility';
import { NoDataComponent } from './no-data/no-data.component';
import { RetryComponent } from './no-data/retry.component';
import { PipesModule } from './pipes/pipes.module';
import { ProgressBarComponent } from './progress/progress-bar.component';
import { ProgressCircleComponent } from './progress/progress-circle.component';
import { ProgressRoundComponent } from './progress/progress-round.component';
import { RingComponent } from './progress/ring.component';
import { RefresherComponent } from './refresher/refresher.component';
import { SpinnerComponent } from './spinner/spinner.component';
import { ScrollTotalComponent } from '@app/components/lists/scroll-total/scroll-total.component';
import { StatusComponent } from './status/status.component';
import { TilesComponent } from './tiles/tiles.component';

// Runs once when the module is loaded, so the icons are registered by name before a widget is
// rendered.
addIcons({ addCircle, refresh, removeCircle });

/**
 * Used for both declarations and exports, so a widget added here is available to importing modules
 * at once. `RingComponent` is left out because it is declared but not exported.
 */
const widgets = [
  BatteryComponent,
  DragComponent,
  LiveStateComponent,
  NoDataComponent,
  ProgressBarComponent,
  ProgressCircleComponent,
  ProgressRoundComponent,
  RefresherComponent,
  RetryComponent,
  ScrollTotalComponent,
  StatusComponent,
  TilesComponent,
];

/** Small components that many screens use. */
@NgModule({
  declarations: [...widgets, RingComponent],
  imports: [...accessibility, IonIcon, NgTemplateOutlet, PipesModule, SpinnerComponent],
  exports: widgets,
})
export class ComponentsModule {}
