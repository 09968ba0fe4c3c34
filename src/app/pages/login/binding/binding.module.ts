import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { BindingPage } from './binding.page';

@NgModule({ declarations: [BindingPage], imports: [UiModule, screenPage(BindingPage)] })
export class BindingPageModule {}
