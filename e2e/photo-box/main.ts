/*
 * Boots the whole app with an extra route whose page hands one record to the photo component. The
 * button 保存 starts the upload, and every address in `record.imageUrls` becomes a link that a test
 * can follow.
 */
import { Component, ViewChild } from '@angular/core';
import { platformBrowser } from '@angular/platform-browser';
import { IonContent } from '@ionic/angular';
import { appRoutes } from '../../src/app/app-routing.module';
import { AppModule } from '../../src/app/app.module';
import { PhotoComponent, PhotoRecord } from '../../src/app/components/photo/photo.component';
import { PhotoModule } from '../../src/app/components/photo/photo.module';

/** The app with one more screen: a form that is nothing but its photos. */
@Component({
  selector: 'app-photo-box',
  template: `
    <ion-content>
      <app-photo [item]="record" [photoType]="1" fdAddress="A座3层" />
      <button (click)="box.startUpload()">保存</button>
      @for (address of record.imageUrls; track address) {
        <a [href]="address">{{ address }}</a>
      }
    </ion-content>
  `,
  imports: [IonContent, PhotoModule],
})
class PhotoBoxPage {
  @ViewChild(PhotoComponent) box!: PhotoComponent;
  record: PhotoRecord = {};
}

// Runs before the bootstrap, and at the front because the router takes the first match.
appRoutes.unshift({ path: 'photo-box', component: PhotoBoxPage });
platformBrowser().bootstrapModule(AppModule).catch(console.error);
