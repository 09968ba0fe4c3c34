/*
 * Picks one product by the index in the route and prepares its labelled rows once, on creation.
 * The fields build on each other, so their order matters.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { LabelProducts } from '../label-products';
import { manipulationData, rowsOf } from './product-rows';

/** Details of one product on a certification label. */
@Component({
  selector: 'app-cccf-details',
  templateUrl: 'cccf-details.page.html',
  styleUrl: 'cccf-details.page.scss',
  standalone: false,
})
export class CccfDetailsPage extends LabelProducts {
  /**
   * A missing or non-numeric index becomes NaN and then 0, which selects the first product.
   */
  readonly product = this.cccfService.getDeviceByindex(Number(inject(ActivatedRoute).snapshot.params['index']) || 0);

  readonly standard = manipulationData(this.product.productName);
  /**
   * A product without any fields gives no rows, rather than a list of labels without values.
   */
  readonly rows = Object.keys(this.product).length ? rowsOf(this.product, this.standard) : [];
}
