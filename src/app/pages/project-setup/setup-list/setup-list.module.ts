/*
 * Declares the menu page of the project settings and hands it to `screenPage`, together with the
 * shared component modules.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { SetupListPage } from './setup-list.page';

@NgModule({ declarations: [SetupListPage], imports: [ComponentsModule, UiModule, screenPage(SetupListPage)] })
export class SetupListPageModule {}
