import { NgModule } from '@angular/core';
import { AgreementTextComponent } from '../../components/agreement-text/agreement-text.component';
import { BackButtonModule } from '../../components/back-button/back-button.component';
import { UiModule } from '../../components/ui.module';
import { screenPage } from '../../screen';
import { AgreementPage } from './agreement.page';

@NgModule({
  declarations: [AgreementPage],
  imports: [UiModule, BackButtonModule, AgreementTextComponent, screenPage(AgreementPage)],
})
export class AgreementPageModule {}
