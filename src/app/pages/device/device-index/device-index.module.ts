/*
 * Bundles the screen for an unused label with the shared interface components, and registers its
 * two icons when the module is loaded.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { close, createOutline } from 'ionicons/icons';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { DeviceIndexPage } from './device-index.page';

addIcons({ close, createOutline });

@NgModule({ declarations: [DeviceIndexPage], imports: [UiModule, screenPage(DeviceIndexPage)] })
export class DeviceIndexPageModule {}
