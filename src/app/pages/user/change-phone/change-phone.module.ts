/*
 * Declares the page for changing the phone number, which needs a module because it is not
 * standalone.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ChangePhonePage } from './change-phone.page';

@NgModule({ declarations: [ChangePhonePage], imports: [UiModule, screenPage(ChangePhonePage)] })
export class ChangePhonePageModule {}
