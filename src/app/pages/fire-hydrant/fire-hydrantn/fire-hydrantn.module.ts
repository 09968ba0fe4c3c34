import { Component, NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-fire-hydrantn',
  template: '<ion-header><ion-toolbar><ion-title>fire-hydrantn</ion-title></ion-toolbar></ion-header><ion-content />',
  standalone: false,
})
export class FireHydrantnPage {}

@NgModule({ declarations: [FireHydrantnPage], imports: [UiModule, screenPage(FireHydrantnPage)] })
export class FireHydrantnPageModule {}
