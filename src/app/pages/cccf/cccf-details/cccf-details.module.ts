import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { CccfDetailsPage } from './cccf-details.page';

@NgModule({ declarations: [CccfDetailsPage], imports: [BackButtonModule, UiModule, screenPage(CccfDetailsPage)] })
export class CccfDetailsPageModule {}
