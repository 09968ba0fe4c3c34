/*
 * Bundles the UI, back button, check sheet, photo and pipe modules: one list serves as both
 * imports and exports, so a single import makes them all available.
 */
import { NgModule } from '@angular/core';
import { BackButtonModule } from '../back-button/back-button.component';
import { CheckSheetModule } from '../check-sheet/check-sheet.module';
import { PhotoModule } from '../photo/photo.module';
import { PipesModule } from '../pipes/pipes.module';
import { UiModule } from '../ui.module';

const parts = [UiModule, BackButtonModule, CheckSheetModule, PhotoModule, PipesModule];

/** What the template of the inspect screens shows. */
@NgModule({ imports: parts, exports: parts })
export class InspectFormModule {}
