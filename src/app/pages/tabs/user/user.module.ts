import { NgModule } from '@angular/core';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { UserPage } from './user.page';

@NgModule({ declarations: [UserPage], imports: [UiModule, screenPage(UserPage)] })
export class UserPageModule {}
