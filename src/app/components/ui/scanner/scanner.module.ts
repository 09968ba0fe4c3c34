/*
 * Bundles the scan view with its icon and spinner for modules of scanning screens.
 */
import { NgModule } from '@angular/core';
import { IonIcon, IonSpinner } from '@ionic/angular';
import { ScanViewComponent } from './scan-view.component';

@NgModule({ declarations: [ScanViewComponent], imports: [IonIcon, IonSpinner], exports: [ScanViewComponent] })
export class ScannerModule {}
