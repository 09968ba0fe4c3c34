import { NgModule } from '@angular/core';
import { WorkOrderModule } from '../../../components/work-order/work-order.module';
import { screenPage } from '../../../screen';
import { OfflineDeviceListPage } from './device-list.page';

@NgModule({ declarations: [OfflineDeviceListPage], imports: [WorkOrderModule, screenPage(OfflineDeviceListPage)] })
export class OfflineDeviceListPageModule {}
