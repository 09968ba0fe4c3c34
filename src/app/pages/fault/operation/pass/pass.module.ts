/*
 * Declares the form for accepting repairs; `OrderStepModule` brings the parts shared by such
 * forms.
 */
import { NgModule } from '@angular/core';
import { screenPage } from '@app/screen';
import { OrderStepModule } from '../../order-step.module';
import { PassPage } from './pass.page';

@NgModule({ declarations: [PassPage], imports: [OrderStepModule, screenPage(PassPage)] })
export class PassPageModule {}
