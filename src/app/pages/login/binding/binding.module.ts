import { NgModule } from '@angular/core';
import { BackButtonModule } from '../../../components/back-button/back-button.component';
import { UiModule } from '../../../components/ui.module';
import { screenPage } from '../../../screen';
import { BindingPage } from './binding.page';

@NgModule({ declarations: [BindingPage], imports: [UiModule, BackButtonModule, screenPage(BindingPage)] })
export class BindingPageModule {}
