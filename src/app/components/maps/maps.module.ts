import { Component, NgModule } from '@angular/core';
import { screenPage } from '../../screen';
import { UiModule } from '../ui.module';

@Component({ selector: 'app-maps', template: '<ion-header><ion-toolbar /></ion-header><ion-content />', standalone: false })
export class MapsPage {}

@NgModule({ declarations: [MapsPage], imports: [UiModule, screenPage(MapsPage)] })
export class MapsPageModule {}
