import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { UiModule } from '@app/components/ui/ui.module';
import { ReviewResultComponent } from './operation/review-result.component';

const parts = [BackButtonModule, ComponentsModule, FormModule, UiModule];

/** Shared by the forms that move repair work orders to their next state. */
@NgModule({ declarations: [ReviewResultComponent], imports: parts, exports: [...parts, ReviewResultComponent] })
export class OrderStepModule {}
