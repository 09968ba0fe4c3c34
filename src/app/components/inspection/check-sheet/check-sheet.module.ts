/*
 * Bundles the header and the form of a device, so that a page gets both from one import. Loading
 * it also registers the icons as a side effect.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { add, chevronDown, chevronUp, informationCircleOutline, remove } from 'ionicons/icons';
import { FaultPopoverModule } from '@app/components/inspection/fault-popover/fault-popover.component';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { UiModule } from '@app/components/ui/ui.module';
import { DeviceHeadComponent } from './device-head.component';
import { DeviceSheetComponent } from './device-sheet.component';

// Ionicons also registers camel-case names in kebab case, so `chevronDown` serves the header's
// `chevron-down`.
addIcons({ add, chevronDown, chevronUp, informationCircleOutline, remove });

@NgModule({
  declarations: [DeviceHeadComponent, DeviceSheetComponent],
  imports: [UiModule, LimitedTextModule, FaultPopoverModule],
  exports: [DeviceHeadComponent, DeviceSheetComponent],
})
export class CheckSheetModule {}
