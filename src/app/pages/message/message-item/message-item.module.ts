/*
 * Declares the message list page and imports the list, pipe and rich text modules for its
 * template; the spec imports this module to create the page.
 */
import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { RichTextModule } from '@app/components/ui/rich-text/rich-text.component';
import { screenPage } from '@app/screen';
import { MessageItemPage } from './message-item.page';

@NgModule({
  declarations: [MessageItemPage],
  imports: [ListsModule, PipesModule, RichTextModule, screenPage(MessageItemPage)],
})
export class MessageItemPageModule {}
