/*
 * Bundles the agreement screen with the shared UI parts and the agreement text component that its
 * template can use.
 */
import { NgModule } from '@angular/core';
import { AgreementTextComponent } from '@app/components/ui/agreement-text/agreement-text.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { AgreementPage } from './agreement.page';

@NgModule({
  declarations: [AgreementPage],
  imports: [UiModule, AgreementTextComponent, screenPage(AgreementPage)],
})
export class AgreementPageModule {}
