/*
 * Bundles what the record screens use, so that importing this one module brings the device record
 * together with the back button, the shared widgets and the pipes.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { caretDownOutline, speedometerOutline } from 'ionicons/icons';
import { BackButtonModule } from '../back-button/back-button.component';
import { CheckSheetModule } from '../check-sheet/check-sheet.module';
import { ComponentsModule } from '../components.module';
import { LimitedTextModule } from '../limited-text/limited-text.component';
import { PipesModule } from '../pipes/pipes.module';
import { UiModule } from '../ui.module';
import { DeviceRecordComponent } from './device-record.component';

// Runs when the module is first loaded, before a template renders, so that `ion-icon` finds both
// by name, such as `caret-down-outline`.
addIcons({ caretDownOutline, speedometerOutline });

/** What the template of the record screens shows. */
@NgModule({
  declarations: [DeviceRecordComponent],
  imports: [CheckSheetModule, LimitedTextModule, UiModule],
  exports: [BackButtonModule, ComponentsModule, DeviceRecordComponent, PipesModule, UiModule],
})
export class CheckRecordModule {}
