import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { accessibility } from '@app/components/ui/accessibility';
import { PasswordFieldModule } from '@app/components/ui/password-field/password-field.component';
import { LoginPage } from './login.page';

/** Part of the start of the app, so it brings only the few parts that it shows. */
@NgModule({ declarations: [LoginPage], imports: [...accessibility, FormsModule, IonContent, PasswordFieldModule] })
export class LoginPageModule {}
