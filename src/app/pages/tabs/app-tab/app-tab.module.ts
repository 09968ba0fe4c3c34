import { NgModule } from '@angular/core';
import { ComponentsModule } from '../../../components/components.module';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { AppTabPage } from './app-tab.page';

@NgModule({ declarations: [AppTabPage], imports: [ComponentsModule, UiModule, screenPage(AppTabPage)] })
export class AppTabPageModule {}
