/*
 * Declares the scanner page, with `ScannerModule` imported for the view in its template.
 */
import { NgModule } from '@angular/core';
import { ScannerModule } from '@app/components/ui/scanner/scanner.module';
import { screenPage } from '@app/screen';
import { ScanPage } from './scan.page';

@NgModule({ declarations: [ScanPage], imports: [ScannerModule, screenPage(ScanPage)] })
export class ScanPageModule {}
