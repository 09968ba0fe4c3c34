/*
 * Bundles the page of all features with the shared components, and passes the page to screenPage.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { AppTabPage } from './app-tab.page';

@NgModule({ declarations: [AppTabPage], imports: [ComponentsModule, UiModule, screenPage(AppTabPage)] })
export class AppTabPageModule {}
