/*
 * Puts the screen that offers work orders for download into an Angular module, with the list
 * parts, the shared download row and the display of free storage.
 */
import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { FreeStorageModule } from '@app/components/ui/free-storage/free-storage.component';
import { screenPage } from '@app/screen';
import { DownloadRowModule } from '@app/pages/offline-task/download-row/download-row.component';
import { DownloadListPage } from './download-list.page';

@NgModule({
  declarations: [DownloadListPage],
  imports: [ListsModule, DownloadRowModule, FreeStorageModule, screenPage(DownloadListPage)],
})
export class DownloadListPageModule {}
