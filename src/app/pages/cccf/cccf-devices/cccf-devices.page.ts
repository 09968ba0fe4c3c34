/*
 * Lists the products held by the service for the last label and opens the details of a tapped one.
 */
import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { LabelProducts } from '../label-products';

/** Products that share one certification label. */
@Component({
  selector: 'app-cccf-devices',
  templateUrl: 'cccf-devices.page.html',
  styleUrl: 'cccf-devices.page.scss',
  standalone: false,
})
export class CccfDevicesPage extends LabelProducts {
  /**
   * Read once on creation; the list isn't refreshed later.
   */
  readonly devices = this.cccfService.getDevices();
  private readonly navigation = inject(NavController);

  onView(index: number): void {
    // Only the position travels in the route, so the details screen must find the same list in the
    // service.
    void this.navigation.navigateForward(['/cccf-details', { index }]);
  }
}
