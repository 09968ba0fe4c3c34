/*
 * Declares a page with an empty toolbar and empty content, and the module that passes it to
 * `screenPage` for routing.
 */
import { Component, NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { UiModule } from '@app/components/ui/ui.module';

@Component({ selector: 'app-maps', template: '<ion-header><ion-toolbar /></ion-header><ion-content />', standalone: false })
export class MapsPage {}

@NgModule({ declarations: [MapsPage], imports: [UiModule, screenPage(MapsPage)] })
export class MapsPageModule {}
