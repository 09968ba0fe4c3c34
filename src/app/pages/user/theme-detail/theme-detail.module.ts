/*
 * Declares the page that previews a skin, with the UI module for its template.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ThemeDetailPage } from './theme-detail.page';

@NgModule({ declarations: [ThemeDetailPage], imports: [UiModule, screenPage(ThemeDetailPage)] })
export class ThemeDetailPageModule {}
