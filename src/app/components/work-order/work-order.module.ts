import { NgModule } from '@angular/core';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { BackButtonModule } from '../back-button/back-button.component';
import { ComponentsModule } from '../components.module';
import { FilterMenuModule } from '../filter-menu/filter-menu.component';
import { PipesModule } from '../pipes/pipes.module';
import { PopoversModule } from '../popovers/popovers.module';
import { UiModule } from '../ui.module';
import { PlaceFilterComponent } from './place-filter.component';
import { TaskCardComponent } from './task-card.component';

/** What the template of the work-order details shows. */
@NgModule({
  declarations: [PlaceFilterComponent, TaskCardComponent],
  imports: [ComponentsModule, IonSelect, IonSelectOption, PipesModule, PopoversModule, UiModule],
  exports: [BackButtonModule, ComponentsModule, FilterMenuModule, PlaceFilterComponent, TaskCardComponent, UiModule],
})
export class WorkOrderModule {}
