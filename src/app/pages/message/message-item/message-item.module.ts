import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { RichTextModule } from '@app/components/ui/rich-text/rich-text.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { MessageItemPage } from './message-item.page';

@NgModule({
  declarations: [MessageItemPage],
  imports: [BackButtonModule, ComponentsModule, PipesModule, RichTextModule, UiModule, screenPage(MessageItemPage)],
})
export class MessageItemPageModule {}
