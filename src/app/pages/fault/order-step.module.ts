import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { OptionsModule } from '@app/components/ui/options/options.component';
import { UiModule } from '@app/components/ui/ui.module';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { ReviewResultComponent } from './operation/review-result.component';

const parts = [BackButtonModule, ComponentsModule, DateFieldModule, LimitedTextModule, OptionsModule, UiModule];

/** What the forms that carry a repair work order on are made of. */
@NgModule({ declarations: [ReviewResultComponent], imports: parts, exports: [...parts, ReviewResultComponent] })
export class OrderStepModule {}
