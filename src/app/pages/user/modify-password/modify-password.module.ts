/*
 * Declares the page for a new password. PasswordFieldComponent stands among the imports because it
 * is standalone, whereas the page itself has to be declared.
 */
import { NgModule } from '@angular/core';
import { PasswordFieldComponent } from '@app/components/ui/password-field/password-field.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ModifyPasswordPage } from './modify-password.page';

@NgModule({
  declarations: [ModifyPasswordPage],
  imports: [UiModule, PasswordFieldComponent, screenPage(ModifyPasswordPage)],
})
export class ModifyPasswordPageModule {}
