/*
 * Bundles the form for arranging the home modules with the shared UI modules, for lazy loading by
 * its route.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { DragAppPage } from './drag-app.page';

@NgModule({ declarations: [DragAppPage], imports: [ComponentsModule, UiModule, screenPage(DragAppPage)] })
export class DragAppPageModule {}
