/*
 * Declares the form for typing a code, with `UiModule` imported for its template.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ManualInputPage } from './manual-input.page';

@NgModule({ declarations: [ManualInputPage], imports: [UiModule, screenPage(ManualInputPage)] })
export class ManualInputPageModule {}
