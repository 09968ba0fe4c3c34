import { NgModule } from '@angular/core';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FilterMenuModule } from '@app/components/lists/filter-menu/filter-menu.component';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { UiModule } from '@app/components/ui/ui.module';
import { PlaceFilterComponent } from './place-filter.component';
import { TaskCardComponent } from './task-card.component';

/** What the template of the work-order details shows. */
@NgModule({
  declarations: [PlaceFilterComponent, TaskCardComponent],
  imports: [ComponentsModule, IonSelect, IonSelectOption, PipesModule, PopoversModule, UiModule],
  exports: [BackButtonModule, ComponentsModule, FilterMenuModule, PlaceFilterComponent, TaskCardComponent, UiModule],
})
export class WorkOrderModule {}
