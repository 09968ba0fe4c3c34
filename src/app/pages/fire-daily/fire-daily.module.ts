/*
 * Bundles the daily report page with the date field and registry components for its template, and
 * registers it through `screenPage`.
 */
import { NgModule } from '@angular/core';
import { RegistryModule } from '@app/components/devices/registry/registry.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { FireDailyPage } from './fire-daily.page';

@NgModule({ declarations: [FireDailyPage], imports: [DateFieldModule, RegistryModule, screenPage(FireDailyPage)] })
export class FireDailyPageModule {}
