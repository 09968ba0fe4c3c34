import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { BindingPage } from './binding.page';

@NgModule({ declarations: [BindingPage], imports: [UiModule, BackButtonModule, screenPage(BindingPage)] })
export class BindingPageModule {}
