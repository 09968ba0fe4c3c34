import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { RichTextModule } from '@app/components/ui/rich-text/rich-text.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { IntroducePage } from './introduce.page';

@NgModule({ declarations: [IntroducePage], imports: [UiModule, BackButtonModule, RichTextModule, screenPage(IntroducePage)] })
export class IntroducePageModule {}
