/*
 * Declares the page for the photo quality; ComponentsModule is imported in addition to the
 * UiModule that the other pages use.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ClarityPage } from './clarity.page';

@NgModule({ declarations: [ClarityPage], imports: [UiModule, ComponentsModule, screenPage(ClarityPage)] })
export class ClarityPageModule {}
