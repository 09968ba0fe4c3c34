/*
 * Declares the page that describes the features, with `InfoDetailModule` for the info detail
 * template that the page borrows.
 */
import { NgModule } from '@angular/core';
import { InfoDetailModule } from '@app/components/ui/info-detail/info-detail-page';
import { screenPage } from '@app/screen';
import { VersionInfoPage } from './version-info.page';

@NgModule({ declarations: [VersionInfoPage], imports: [InfoDetailModule, screenPage(VersionInfoPage)] })
export class VersionInfoPageModule {}
