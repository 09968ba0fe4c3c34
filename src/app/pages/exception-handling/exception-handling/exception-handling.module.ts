/*
 * Bundles the screen for handling several events with the shared handling form and UI components,
 * and sets up its route through `screenPage`.
 */
import { NgModule } from '@angular/core';
import { ExceptionHandlingModule } from '@app/components/devices/exception-handling/exception-handling.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ExceptionHandlingPage } from './exception-handling.page';

@NgModule({
  declarations: [ExceptionHandlingPage],
  imports: [ExceptionHandlingModule, UiModule, screenPage(ExceptionHandlingPage)],
})
export class ExceptionHandlingPageModule {}
