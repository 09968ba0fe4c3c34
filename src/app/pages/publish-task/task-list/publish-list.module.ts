/*
 * Declares `PublishListPage` and hands it to `screenPage`, with `PublishedListModule` imported for
 * its template.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { PublishedListModule } from '../published-list/published-list.module';
import { PublishListPage } from './publish-list.page';

@NgModule({ declarations: [PublishListPage], imports: [PublishedListModule, screenPage(PublishListPage)] })
export class PublishListPageModule {}
