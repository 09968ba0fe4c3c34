/*
 * Bundles five UI modules by importing and exporting one shared array, so a screen module that
 * imports this one can use their exported components and pipes in its templates.
 */
import { NgModule } from '@angular/core';
import { CheckSheetModule } from '@app/components/inspection/check-sheet/check-sheet.module';
import { ComponentsModule } from '@app/components/ui/components.module';
import { PhotoModule } from '@app/components/ui/photo/photo.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { UiModule } from '@app/components/ui/ui.module';

/**
 * A module added here becomes available to the importing screens too.
 */
const parts = [UiModule, CheckSheetModule, ComponentsModule, PhotoModule, PipesModule];

/** Imports for the modules of screens that extend `InspectFormPage`. */
@NgModule({ imports: parts, exports: parts })
export class InspectFormModule {}
