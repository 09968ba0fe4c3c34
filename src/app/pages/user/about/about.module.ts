/*
 * Declares the about page, which is not standalone, together with the imports for its template.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { AboutPage } from './about.page';

@NgModule({ declarations: [AboutPage], imports: [UiModule, screenPage(AboutPage)] })
export class AboutPageModule {}
