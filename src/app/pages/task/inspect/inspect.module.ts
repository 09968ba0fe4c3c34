/*
 * Declares the inspection screen and brings in the shared inspection form that InspectPage builds
 * on through its base class.
 */
import { NgModule } from '@angular/core';
import { InspectFormModule } from '@app/components/inspection/inspect-form/inspect-form.module';
import { screenPage } from '@app/screen';
import { InspectPage } from './inspect.page';

@NgModule({ declarations: [InspectPage], imports: [InspectFormModule, screenPage(InspectPage)] })
export class InspectPageModule {}
