import { NgModule } from '@angular/core';
import { ComponentsModule } from '../../../components/components.module';
import { PipesModule } from '../../../components/pipes/pipes.module';
import { UiModule } from '../../../components/ui.module';
import { DateFieldModule } from '../../../components/wheel/date-field.component';
import { screenPage } from '../../../screen';
import { MessageCenterPage } from './message-center.page';

@NgModule({
  declarations: [MessageCenterPage],
  imports: [ComponentsModule, DateFieldModule, PipesModule, UiModule, screenPage(MessageCenterPage)],
})
export class MessageCenterPageModule {}
