import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { ComponentsModule } from '../../../components/components.module';
import { FreeStorageModule } from '../../../components/free-storage/free-storage.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { DownloadRowModule } from '../download-row/download-row.component';
import { DownloadListPage } from './download-list.page';

@NgModule({
  declarations: [DownloadListPage],
  imports: [BackButtonModule, ComponentsModule, DownloadRowModule, FreeStorageModule, UiModule, screenPage(DownloadListPage)],
})
export class DownloadListPageModule {}
