import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { RichTextModule } from '@app/components/ui/rich-text/rich-text.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { SolutionListPage } from './solution-list.page';

addIcons({ chevronForward });

@NgModule({
  declarations: [SolutionListPage],
  imports: [UiModule, ComponentsModule, RichTextModule, screenPage(SolutionListPage)],
})
export class SolutionListPageModule {}
