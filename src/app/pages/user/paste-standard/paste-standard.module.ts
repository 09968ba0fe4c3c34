import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { RichTextModule } from '@app/components/ui/rich-text/rich-text.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { PasteStandardPage } from './paste-standard.page';

@NgModule({
  declarations: [PasteStandardPage],
  imports: [UiModule, BackButtonModule, RichTextModule, screenPage(PasteStandardPage)],
})
export class PasteStandardPageModule {}
