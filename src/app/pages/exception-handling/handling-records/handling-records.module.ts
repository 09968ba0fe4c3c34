/*
 * Bundles the screen of handling records with the shared list components and sets up its route.
 */
import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { screenPage } from '@app/screen';
import { HandlingRecordsPage } from './handling-records.page';

@NgModule({ declarations: [HandlingRecordsPage], imports: [ListsModule, screenPage(HandlingRecordsPage)] })
export class HandlingRecordsPageModule {}
