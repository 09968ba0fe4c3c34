import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { ComponentsModule } from '../../../components/components.module';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { SetupListPage } from './setup-list.page';

@NgModule({ declarations: [SetupListPage], imports: [BackButtonModule, ComponentsModule, UiModule, screenPage(SetupListPage)] })
export class SetupListPageModule {}
