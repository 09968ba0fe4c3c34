import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../components/back-button/back-button.component';
import { ComponentsModule } from '../../components/components.module';
import { UiModule } from '../../components/ui.module';
import { screenPage } from '../../screen';
import { DragAppPage } from './drag-app.page';

@NgModule({ declarations: [DragAppPage], imports: [BackButtonModule, ComponentsModule, UiModule, screenPage(DragAppPage)] })
export class DragAppPageModule {}
