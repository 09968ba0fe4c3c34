/*
 * Declares the confirmation page that the feedback form opens after a submission, with the UI
 * module for its template.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { FrrdbackSuccessPage } from './frrdback-success.page';

@NgModule({ declarations: [FrrdbackSuccessPage], imports: [UiModule, screenPage(FrrdbackSuccessPage)] })
export class FrrdbackSuccessPageModule {}
