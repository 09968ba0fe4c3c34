/*
 * Declares the page with the label instructions; InfoDetailModule is imported because the page
 * uses the shared info-detail template.
 */
import { NgModule } from '@angular/core';
import { InfoDetailModule } from '@app/components/ui/info-detail/info-detail-page';
import { screenPage } from '@app/screen';
import { PasteStandardPage } from './paste-standard.page';

@NgModule({ declarations: [PasteStandardPage], imports: [InfoDetailModule, screenPage(PasteStandardPage)] })
export class PasteStandardPageModule {}
