/*
 * Declares the device card and re-exports it with the shared components, pipes and UI parts. The
 * check sheet and limited text modules are imported for the card but not passed on.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { caretDownOutline, speedometerOutline } from 'ionicons/icons';
import { CheckSheetModule } from '@app/components/inspection/check-sheet/check-sheet.module';
import { ComponentsModule } from '@app/components/ui/components.module';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { UiModule } from '@app/components/ui/ui.module';
import { DeviceRecordComponent } from './device-record.component';

// Runs when this file is first loaded, so both icons are registered before the card is rendered.
addIcons({ caretDownOutline, speedometerOutline });

/** Imports for the modules of screens that extend `CheckRecordPage`. */
@NgModule({
  declarations: [DeviceRecordComponent],
  imports: [CheckSheetModule, LimitedTextModule, UiModule],
  exports: [ComponentsModule, DeviceRecordComponent, PipesModule, UiModule],
})
export class CheckRecordModule {}
