/*
 * Declares the settings page, which is not standalone, with the UI module for its template.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { SetingPage } from './seting.page';

@NgModule({ declarations: [SetingPage], imports: [UiModule, screenPage(SetingPage)] })
export class SetingPageModule {}
