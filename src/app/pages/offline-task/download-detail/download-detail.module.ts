import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { ComponentsModule } from '../../../components/components.module';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { DownloadRowModule } from '../download-row/download-row.component';
import { DownloadDetailPage } from './download-detail.page';

@NgModule({
  declarations: [DownloadDetailPage],
  imports: [BackButtonModule, ComponentsModule, DownloadRowModule, UiModule, screenPage(DownloadDetailPage)],
})
export class DownloadDetailPageModule {}
