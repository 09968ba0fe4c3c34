import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ThemeDetailPage } from './theme-detail.page';

@NgModule({ declarations: [ThemeDetailPage], imports: [UiModule, BackButtonModule, screenPage(ThemeDetailPage)] })
export class ThemeDetailPageModule {}
