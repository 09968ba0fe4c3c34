import { NgModule } from '@angular/core';
import { ComponentsModule } from '../../../components/components.module';
import { FilterMenuModule } from '../../../components/filter-menu/filter-menu.component';
import { PipesModule } from '../../../components/pipes/pipes.module';
import { UiModule } from '../../../components/ui.module';
import { DateFieldModule } from '../../../components/wheel/date-field.component';
import { screenPage } from '../../../screen';
import { MessageCenterPage } from './message-center.page';

@NgModule({
  declarations: [MessageCenterPage],
  imports: [ComponentsModule, DateFieldModule, FilterMenuModule, PipesModule, UiModule, screenPage(MessageCenterPage)],
})
export class MessageCenterPageModule {}
