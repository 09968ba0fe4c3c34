import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { DownloadRowModule } from '@app/pages/offline-task/download-row/download-row.component';
import { DownloadDetailPage } from './download-detail.page';

@NgModule({
  declarations: [DownloadDetailPage],
  imports: [BackButtonModule, ComponentsModule, DownloadRowModule, UiModule, screenPage(DownloadDetailPage)],
})
export class DownloadDetailPageModule {}
