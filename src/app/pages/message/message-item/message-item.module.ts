import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { ComponentsModule } from '../../../components/components.module';
import { PipesModule } from '../../../components/pipes/pipes.module';
import { RichTextModule } from '../../../components/rich-text/rich-text.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { MessageItemPage } from './message-item.page';

@NgModule({
  declarations: [MessageItemPage],
  imports: [BackButtonModule, ComponentsModule, PipesModule, RichTextModule, UiModule, screenPage(MessageItemPage)],
})
export class MessageItemPageModule {}
