/*
 * Bundles the details page with the popover it opens for closing a fault. The popover is not
 * standalone and uses `app-limited-text`, so it is declared here, where `LimitedTextModule` is
 * imported.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { PictureModule } from '@app/components/ui/picture/picture.directive';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { OrderStateModule } from '../order-state.component';
import { NotHandledPopoverComponent } from './not-handled-popover.component';
import { OrdersDetailsPage } from './orders-details.page';

@NgModule({
  declarations: [NotHandledPopoverComponent, OrdersDetailsPage],
  imports: [ComponentsModule, LimitedTextModule, OrderStateModule, PictureModule, UiModule, screenPage(OrdersDetailsPage)],
})
export class OrdersDetailsPageModule {}
