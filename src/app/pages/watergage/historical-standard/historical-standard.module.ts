/*
 * Declares the page with a gauge's previous ranges and imports `ListsModule` for its list.
 */
import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { screenPage } from '@app/screen';
import { HistoricalStandardPage } from './historical-standard.page';

@NgModule({ declarations: [HistoricalStandardPage], imports: [ListsModule, screenPage(HistoricalStandardPage)] })
export class HistoricalStandardPageModule {}
