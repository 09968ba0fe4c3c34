/*
 * Declares the message center page, which is not standalone, so the components, directives and
 * pipes that its template uses have to come from the modules imported here; `screenPage` receives
 * the page class as well.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FilterMenuModule } from '@app/components/lists/filter-menu/filter-menu.component';
import { ListsModule } from '@app/components/lists/lists.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { UiModule } from '@app/components/ui/ui.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { MessageCenterPage } from './message-center.page';

@NgModule({
  declarations: [MessageCenterPage],
  imports: [
    ComponentsModule,
    DateFieldModule,
    FilterMenuModule,
    ListsModule,
    PipesModule,
    UiModule,
    screenPage(MessageCenterPage),
  ],
})
export class MessageCenterPageModule {}
