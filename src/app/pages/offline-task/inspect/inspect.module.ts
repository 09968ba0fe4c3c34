import { NgModule } from '@angular/core';
import { InspectFormModule } from '@app/components/inspection/inspect-form/inspect-form.module';
import { screenPage } from '@app/screen';
import { OfflineInspectPage } from './inspect.page';

@NgModule({ declarations: [OfflineInspectPage], imports: [InspectFormModule, screenPage(OfflineInspectPage)] })
export class InspectPageModule {}
