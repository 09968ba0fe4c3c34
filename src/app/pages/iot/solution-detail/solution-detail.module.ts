import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { RichTextModule } from '../../../components/rich-text/rich-text.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { SolutionDetailPage } from './solution-detail.page';

@NgModule({
  declarations: [SolutionDetailPage],
  imports: [UiModule, BackButtonModule, RichTextModule, screenPage(SolutionDetailPage)],
})
export class SolutionDetailPageModule {}
