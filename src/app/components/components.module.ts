import { NgModule } from '@angular/core';
import { NoDataComponent } from './no-data/no-data.component';
import { PipesModule } from './pipes/pipes.module';
import { ScrollTotalComponent } from './scroll-total/scroll-total.component';

const widgets = [NoDataComponent, ScrollTotalComponent];

/** The small widgets that lists and cards of every feature show. */
@NgModule({ declarations: widgets, imports: [PipesModule], exports: widgets })
export class ComponentsModule {}
