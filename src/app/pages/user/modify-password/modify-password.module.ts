import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { PasswordFieldComponent } from '@app/components/ui/password-field/password-field.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ModifyPasswordPage } from './modify-password.page';

@NgModule({
  declarations: [ModifyPasswordPage],
  imports: [UiModule, BackButtonModule, PasswordFieldComponent, screenPage(ModifyPasswordPage)],
})
export class ModifyPasswordPageModule {}
