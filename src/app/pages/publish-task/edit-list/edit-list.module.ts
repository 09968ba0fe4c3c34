/*
 * Bundles the list for choosing a task to edit with the shared list parts and its own screen
 * set-up.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { PublishedListModule } from '../published-list/published-list.module';
import { EditListPage } from './edit-list.page';

@NgModule({ declarations: [EditListPage], imports: [PublishedListModule, screenPage(EditListPage)] })
export class EditListPageModule {}
