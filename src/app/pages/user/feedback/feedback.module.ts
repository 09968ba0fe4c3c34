/*
 * Declares the feedback page with the modules for its two special inputs: LimitedTextModule for
 * text of limited length, and PhotoModule for the PhotoComponent that the page queries.
 */
import { NgModule } from '@angular/core';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { PhotoModule } from '@app/components/ui/photo/photo.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { FeedbackPage } from './feedback.page';

@NgModule({
  declarations: [FeedbackPage],
  imports: [UiModule, LimitedTextModule, PhotoModule, screenPage(FeedbackPage)],
})
export class FeedbackPageModule {}
