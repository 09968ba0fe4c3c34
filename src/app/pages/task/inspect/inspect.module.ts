import { NgModule } from '@angular/core';
import { InspectFormModule } from '../../../components/inspect-form/inspect-form.module';
import { screenPage } from '../../../screen';
import { InspectPage } from './inspect.page';

@NgModule({ declarations: [InspectPage], imports: [InspectFormModule, screenPage(InspectPage)] })
export class InspectPageModule {}
