import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ClarityPage } from './clarity.page';

@NgModule({ declarations: [ClarityPage], imports: [UiModule, BackButtonModule, ComponentsModule, screenPage(ClarityPage)] })
export class ClarityPageModule {}
