/*
 * Bundles the check point details with the registry components for its template, and registers the
 * four icons by name when the module is loaded, before the page is created.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { constructOutline, createOutline, documentTextOutline, walkOutline } from 'ionicons/icons';
import { RegistryModule } from '@app/components/devices/registry/registry.module';
import { screenPage } from '@app/screen';
import { PointInfoPage } from './point-info.page';

addIcons({ constructOutline, createOutline, documentTextOutline, walkOutline });

@NgModule({ declarations: [PointInfoPage], imports: [RegistryModule, screenPage(PointInfoPage)] })
export class PointInfoPageModule {}
