import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { SecurityPage } from './security.page';

@NgModule({ declarations: [SecurityPage], imports: [UiModule, BackButtonModule, screenPage(SecurityPage)] })
export class SecurityPageModule {}
