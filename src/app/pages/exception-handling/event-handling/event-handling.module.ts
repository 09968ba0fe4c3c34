/*
 * Bundles the screen for a single event with the shared handling form and the UI components its
 * template can use, and sets up its route through `screenPage`.
 */
import { NgModule } from '@angular/core';
import { ExceptionHandlingModule } from '@app/components/devices/exception-handling/exception-handling.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { EventHandlingPage } from './event-handling.page';

@NgModule({
  declarations: [EventHandlingPage],
  imports: [ComponentsModule, ExceptionHandlingModule, UiModule, screenPage(EventHandlingPage)],
})
export class EventHandlingPageModule {}
