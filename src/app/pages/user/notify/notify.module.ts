/*
 * Declares the page for notification settings; DateFieldModule is needed for choosing the start
 * and end times.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { screenPage } from '@app/screen';
import { NotifyPage } from './notify.page';

@NgModule({ declarations: [NotifyPage], imports: [UiModule, DateFieldModule, screenPage(NotifyPage)] })
export class NotifyPageModule {}
