/*
 * Bundles the list of a month's check points with the filter tools and rows in its template, and
 * connects the page through `screenPage`.
 */
import { NgModule } from '@angular/core';
import { DeviceToolsModule } from '@app/components/devices/device-tools.module';
import { screenPage } from '@app/screen';
import { PointRowModule } from '../point-row.component';
import { OverviewInspectPage } from './overview-inspect.page';

@NgModule({ declarations: [OverviewInspectPage], imports: [DeviceToolsModule, PointRowModule, screenPage(OverviewInspectPage)] })
export class OverviewInspectPageModule {}
