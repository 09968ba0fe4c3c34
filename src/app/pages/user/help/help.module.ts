import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { HelpPage } from './help.page';

@NgModule({ declarations: [HelpPage], imports: [UiModule, BackButtonModule, screenPage(HelpPage)] })
export class HelpPageModule {}
