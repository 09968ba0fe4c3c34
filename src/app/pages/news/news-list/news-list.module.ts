import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { NewsListPage } from './news-list.page';

addIcons({ chevronForward });

@NgModule({ declarations: [NewsListPage], imports: [UiModule, BackButtonModule, screenPage(NewsListPage)] })
export class NewsListPageModule {}
