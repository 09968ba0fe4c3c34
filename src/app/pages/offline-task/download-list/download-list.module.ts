import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FreeStorageModule } from '@app/components/ui/free-storage/free-storage.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { DownloadRowModule } from '@app/pages/offline-task/download-row/download-row.component';
import { DownloadListPage } from './download-list.page';

@NgModule({
  declarations: [DownloadListPage],
  imports: [BackButtonModule, ComponentsModule, DownloadRowModule, FreeStorageModule, UiModule, screenPage(DownloadListPage)],
})
export class DownloadListPageModule {}
