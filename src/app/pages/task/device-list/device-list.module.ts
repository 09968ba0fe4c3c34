import { NgModule } from '@angular/core';
import { TextareaPopoverModule } from '../../../components/textarea-popover/textarea-popover.component';
import { WorkOrderModule } from '../../../components/work-order/work-order.module';
import { screenPage } from '../../../screen';
import { DeviceListPage } from './device-list.page';

@NgModule({ declarations: [DeviceListPage], imports: [TextareaPopoverModule, WorkOrderModule, screenPage(DeviceListPage)] })
export class DeviceListPageModule {}
