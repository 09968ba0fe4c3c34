/*
 * Declares the skin list page with the modules it imports, so that the route can load it lazily.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ThemePage } from './theme.page';

@NgModule({ declarations: [ThemePage], imports: [UiModule, ComponentsModule, screenPage(ThemePage)] })
export class ThemePageModule {}
