import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { RichTextModule } from '../../../components/rich-text/rich-text.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { SolutionListPage } from './solution-list.page';

addIcons({ chevronForward });

@NgModule({
  declarations: [SolutionListPage],
  imports: [UiModule, BackButtonModule, RichTextModule, screenPage(SolutionListPage)],
})
export class SolutionListPageModule {}
