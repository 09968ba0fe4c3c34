import { NgModule } from '@angular/core';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { ComponentsModule } from '@app/components/ui/components.module';
import { ListsModule } from '@app/components/lists/lists.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { UiModule } from '@app/components/ui/ui.module';
import { PlaceFilterComponent } from './place-filter.component';
import { TaskCardComponent } from './task-card.component';

/** Imports for the modules of screens that extend `WorkOrderPage`. */
@NgModule({
  declarations: [PlaceFilterComponent, TaskCardComponent],
  imports: [ComponentsModule, IonSelect, IonSelectOption, PipesModule, PopoversModule, UiModule],
  exports: [ListsModule, PlaceFilterComponent, TaskCardComponent],
})
export class WorkOrderModule {}
