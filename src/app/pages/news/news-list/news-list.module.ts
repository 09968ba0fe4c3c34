import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { NewsListPage } from './news-list.page';

addIcons({ chevronForward });

@NgModule({ declarations: [NewsListPage], imports: [UiModule, BackButtonModule, screenPage(NewsListPage)] })
export class NewsListPageModule {}
