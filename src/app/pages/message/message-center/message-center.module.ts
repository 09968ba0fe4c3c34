import { Component, NgModule } from '@angular/core';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';

@Component({
  selector: 'app-message-center',
  template: '<ion-header><ion-toolbar><ion-title>消息</ion-title></ion-toolbar></ion-header><ion-content />',
  standalone: false,
})
export class MessageCenterPage {}

@NgModule({ declarations: [MessageCenterPage], imports: [UiModule, screenPage(MessageCenterPage)] })
export class MessageCenterPageModule {}
