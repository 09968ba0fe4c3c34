/*
 * Declares the introduction page; InfoDetailModule is imported because the page uses the shared
 * info-detail template.
 */
import { NgModule } from '@angular/core';
import { InfoDetailModule } from '@app/components/ui/info-detail/info-detail-page';
import { screenPage } from '@app/screen';
import { IntroducePage } from './introduce.page';

@NgModule({ declarations: [IntroducePage], imports: [InfoDetailModule, screenPage(IntroducePage)] })
export class IntroducePageModule {}
