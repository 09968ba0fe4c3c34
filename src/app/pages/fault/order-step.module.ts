import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { UiModule } from '@app/components/ui/ui.module';
import { ReviewResultComponent } from './operation/review-result.component';

const parts = [ComponentsModule, FormModule, UiModule];

/** Shared by the forms that move repair work orders to their next state. */
@NgModule({ declarations: [ReviewResultComponent], imports: parts, exports: [...parts, ReviewResultComponent] })
export class OrderStepModule {}
