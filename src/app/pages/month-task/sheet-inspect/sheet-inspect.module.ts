/*
 * Bundles the work order screen with its card, the shared check point row and the pickers for its
 * filters.
 */
import { NgModule } from '@angular/core';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { ListsModule } from '@app/components/lists/lists.module';
import { PickersModule } from '@app/components/ui/pickers/pickers.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { screenPage } from '@app/screen';
import { PointRowModule } from '../point-row.component';
import { SheetCardComponent } from './sheet-card.component';
import { SheetInspectPage } from './sheet-inspect.page';

/**
 * The card is declared here but not exported, so only templates of this module can use it;
 * `PointRowModule` brings the row shared with the month's overview.
 */
@NgModule({
  declarations: [SheetCardComponent, SheetInspectPage],
  imports: [IonSelect, IonSelectOption, ListsModule, PickersModule, PipesModule, PointRowModule, screenPage(SheetInspectPage)],
})
export class SheetInspectPageModule {}
