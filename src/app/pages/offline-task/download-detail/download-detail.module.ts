/*
 * Puts the screen with the downloads since the start of the app into an Angular module, with the
 * list parts and the shared download row.
 */
import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { screenPage } from '@app/screen';
import { DownloadRowModule } from '@app/pages/offline-task/download-row/download-row.component';
import { DownloadDetailPage } from './download-detail.page';

@NgModule({
  declarations: [DownloadDetailPage],
  imports: [ListsModule, DownloadRowModule, screenPage(DownloadDetailPage)],
})
export class DownloadDetailPageModule {}
