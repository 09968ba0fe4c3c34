/*
 * Bundles the label scanning screen with the scanner and Ionic's icon component.
 */
import { NgModule } from '@angular/core';
import { IonIcon } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { createOutline } from 'ionicons/icons';
import { ScannerModule } from '@app/components/ui/scanner/scanner.module';
import { screenPage } from '@app/screen';
import { ScanCccfPage } from './scan-cccf.page';

// Registers the icon when the module is loaded, before the page is rendered.
addIcons({ createOutline });

@NgModule({ declarations: [ScanCccfPage], imports: [IonIcon, ScannerModule, screenPage(ScanCccfPage)] })
export class ScanCccfPageModule {}
