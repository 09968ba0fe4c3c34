import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { CccfDetailsPage } from './cccf-details.page';

@NgModule({ declarations: [CccfDetailsPage], imports: [UiModule, screenPage(CccfDetailsPage)] })
export class CccfDetailsPageModule {}
