import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { SetingPage } from './seting.page';

@NgModule({ declarations: [SetingPage], imports: [UiModule, BackButtonModule, screenPage(SetingPage)] })
export class SetingPageModule {}
