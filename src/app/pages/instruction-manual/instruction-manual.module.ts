import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { InstructionManualPage } from './instruction-manual.page';

@NgModule({ declarations: [InstructionManualPage], imports: [UiModule, BackButtonModule, screenPage(InstructionManualPage)] })
export class InstructionManualPageModule {}
