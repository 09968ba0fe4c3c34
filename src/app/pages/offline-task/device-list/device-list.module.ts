/*
 * Puts the screen with the check points of a stored work order into an Angular module, with the
 * shared work order parts.
 */
import { NgModule } from '@angular/core';
import { WorkOrderModule } from '@app/components/inspection/work-order/work-order.module';
import { screenPage } from '@app/screen';
import { OfflineDeviceListPage } from './device-list.page';

@NgModule({ declarations: [OfflineDeviceListPage], imports: [WorkOrderModule, screenPage(OfflineDeviceListPage)] })
export class OfflineDeviceListPageModule {}
