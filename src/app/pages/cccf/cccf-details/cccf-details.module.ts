/*
 * Bundles the product details screen with the shared UI modules and registers it as a page.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { CccfDetailsPage } from './cccf-details.page';

@NgModule({ declarations: [CccfDetailsPage], imports: [UiModule, ComponentsModule, screenPage(CccfDetailsPage)] })
export class CccfDetailsPageModule {}
