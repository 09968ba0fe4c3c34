import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ThemePage } from './theme.page';

@NgModule({ declarations: [ThemePage], imports: [UiModule, BackButtonModule, screenPage(ThemePage)] })
export class ThemePageModule {}
