/*
 * Bundles the delete page with the shared list parts and its own screen set-up, for loading
 * through the route table.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { PublishedListModule } from '../published-list/published-list.module';
import { DelTaskPage } from './delete-task.page';

@NgModule({ declarations: [DelTaskPage], imports: [PublishedListModule, screenPage(DelTaskPage)] })
export class DeleteTaskPageModule {}
