/*
 * Declares the help page, which is not standalone, with the UI module for its template.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { HelpPage } from './help.page';

@NgModule({ declarations: [HelpPage], imports: [UiModule, screenPage(HelpPage)] })
export class HelpPageModule {}
