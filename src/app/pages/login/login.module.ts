import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { accessibility } from '@app/components/ui/accessibility';
import { PasswordFieldModule } from '@app/components/ui/password-field/password-field.component';
import { LoginPage } from './login.page';

/** Imports only the components that it uses, because it is part of the initial download. */
@NgModule({ declarations: [LoginPage], imports: [...accessibility, FormsModule, IonContent, PasswordFieldModule] })
export class LoginPageModule {}
