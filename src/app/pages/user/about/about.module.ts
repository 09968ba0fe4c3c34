import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { AboutPage } from './about.page';

@NgModule({ declarations: [AboutPage], imports: [UiModule, BackButtonModule, screenPage(AboutPage)] })
export class AboutPageModule {}
