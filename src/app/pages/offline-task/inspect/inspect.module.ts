import { NgModule } from '@angular/core';
import { InspectFormModule } from '../../../components/inspect-form/inspect-form.module';
import { screenPage } from '../../../screen';
import { OfflineInspectPage } from './inspect.page';

@NgModule({ declarations: [OfflineInspectPage], imports: [InspectFormModule, screenPage(OfflineInspectPage)] })
export class InspectPageModule {}
