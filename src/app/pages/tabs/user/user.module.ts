/*
 * Bundles the profile page with the shared UI, and passes it to screenPage.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { UserPage } from './user.page';

@NgModule({ declarations: [UserPage], imports: [UiModule, screenPage(UserPage)] })
export class UserPageModule {}
