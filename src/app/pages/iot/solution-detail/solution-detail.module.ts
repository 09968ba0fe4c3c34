import { NgModule } from '@angular/core';
import { InfoDetailModule } from '@app/components/ui/info-detail/info-detail-page';
import { screenPage } from '@app/screen';
import { SolutionDetailPage } from './solution-detail.page';

@NgModule({ declarations: [SolutionDetailPage], imports: [InfoDetailModule, screenPage(SolutionDetailPage)] })
export class SolutionDetailPageModule {}
