/*
 * Bundles the list of work orders with the shared list parts and its own screen set-up.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { PublishedListModule } from '../published-list/published-list.module';
import { SubtaskListPage } from './subtask-list.page';

@NgModule({ declarations: [SubtaskListPage], imports: [PublishedListModule, screenPage(SubtaskListPage)] })
export class SubtaskListPageModule {}
