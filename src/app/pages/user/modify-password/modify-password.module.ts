import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { PasswordFieldModule } from '../../../components/password-field/password-field.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { ModifyPasswordPage } from './modify-password.page';

@NgModule({
  declarations: [ModifyPasswordPage],
  imports: [UiModule, BackButtonModule, PasswordFieldModule, screenPage(ModifyPasswordPage)],
})
export class ModifyPasswordPageModule {}
