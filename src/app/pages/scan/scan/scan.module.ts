import { NgModule } from '@angular/core';
import { ScannerModule } from '../../../components/scanner/scanner.module';
import { screenPage } from '../../../screen';
import { ScanPage } from './scan.page';

@NgModule({ declarations: [ScanPage], imports: [ScannerModule, screenPage(ScanPage)] })
export class ScanPageModule {}
