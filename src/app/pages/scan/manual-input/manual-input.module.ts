import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ManualInputPage } from './manual-input.page';

@NgModule({ declarations: [ManualInputPage], imports: [BackButtonModule, UiModule, screenPage(ManualInputPage)] })
export class ManualInputPageModule {}
