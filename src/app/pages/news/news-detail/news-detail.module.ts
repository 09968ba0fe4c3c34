import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { RichTextModule } from '../../../components/rich-text/rich-text.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { NewsDetailPage } from './news-detail.page';

@NgModule({ declarations: [NewsDetailPage], imports: [UiModule, BackButtonModule, RichTextModule, screenPage(NewsDetailPage)] })
export class NewsDetailPageModule {}
