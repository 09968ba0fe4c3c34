import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { InstructionManualPage } from './instruction-manual.page';

@NgModule({ declarations: [InstructionManualPage], imports: [UiModule, screenPage(InstructionManualPage)] })
export class InstructionManualPageModule {}
