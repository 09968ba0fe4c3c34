import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { FrrdbackSuccessPage } from './frrdback-success.page';

@NgModule({ declarations: [FrrdbackSuccessPage], imports: [UiModule, BackButtonModule, screenPage(FrrdbackSuccessPage)] })
export class FrrdbackSuccessPageModule {}
