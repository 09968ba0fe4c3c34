/*
 * Declares the screen of a single work order and imports the popover in which a reviewer types the
 * reason for approving it.
 */
import { NgModule } from '@angular/core';
import { TextareaPopoverModule } from '@app/components/ui/textarea-popover/textarea-popover.component';
import { WorkOrderModule } from '@app/components/inspection/work-order/work-order.module';
import { screenPage } from '@app/screen';
import { DeviceListPage } from './device-list.page';

@NgModule({ declarations: [DeviceListPage], imports: [TextareaPopoverModule, WorkOrderModule, screenPage(DeviceListPage)] })
export class DeviceListPageModule {}
