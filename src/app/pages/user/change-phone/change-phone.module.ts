import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ChangePhonePage } from './change-phone.page';

@NgModule({ declarations: [ChangePhonePage], imports: [UiModule, BackButtonModule, screenPage(ChangePhonePage)] })
export class ChangePhonePageModule {}
