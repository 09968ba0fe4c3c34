import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { lockClosedOutline, logoWechat, phonePortraitOutline } from 'ionicons/icons';
import { accessibility } from '@app/components/ui/accessibility';
import { PasswordFieldModule } from '@app/components/ui/password-field/password-field.component';
import { LoginPage } from './login.page';

addIcons({ lockClosedOutline, logoWechat, phonePortraitOutline });

/** Part of the start of the app, so it brings only the few parts that it shows. */
@NgModule({ declarations: [LoginPage], imports: [...accessibility, FormsModule, IonContent, IonIcon, PasswordFieldModule] })
export class LoginPageModule {}
