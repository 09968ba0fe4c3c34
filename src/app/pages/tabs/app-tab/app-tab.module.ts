import { Component, NgModule } from '@angular/core';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';

@Component({
  selector: 'app-app-tab',
  template: '<ion-header><ion-toolbar><ion-title>应用</ion-title></ion-toolbar></ion-header><ion-content />',
  standalone: false,
})
export class AppTabPage {}

@NgModule({ declarations: [AppTabPage], imports: [UiModule, screenPage(AppTabPage)] })
export class AppTabPageModule {}
