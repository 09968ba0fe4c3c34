/*
 * Puts the news detail screen into an Angular module of its own, together with the shared
 * info-detail parts that its template uses.
 */
import { NgModule } from '@angular/core';
import { InfoDetailModule } from '@app/components/ui/info-detail/info-detail-page';
import { screenPage } from '@app/screen';
import { NewsDetailPage } from './news-detail.page';

@NgModule({ declarations: [NewsDetailPage], imports: [InfoDetailModule, screenPage(NewsDetailPage)] })
export class NewsDetailPageModule {}
