/*
 * Looks up certified products by a typed code and opens the matching screen. `start` checks the
 * input and blocks the submit button, then `CCCF` sends the request and hands the products to
 * `CccfService`, from which the next screen can read them.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { BasePageService } from '@app/services/base-page.service';
import { CccfService } from '@app/services/cccf.service';
import { ScanService } from '@app/services/scan.service';
import { Stay } from '@app/services/stay';

/** Form to look up a certification label by its code, for example if the camera can't read it. */
@Component({
  selector: 'app-manual-input',
  templateUrl: 'manual-input.page.html',
  styleUrl: 'manual-input.page.scss',
  standalone: false,
})
export class ManualInputPage {
  readonly title = inject(ActivatedRoute).snapshot.params['title'] as string;
  code = '';
  submitable = true;
  /** Whether an overlay shows that nothing was found. */
  shadow = false;

  private readonly scanService = inject(ScanService);
  private readonly cccfService = inject(CccfService);
  private readonly basePageService = inject(BasePageService);
  private readonly navigation = inject(NavController);
  private readonly stay = new Stay();

  async start(): Promise<void> {
    const code = this.code.trim();
    if (!code) return this.basePageService.toast({ message: '请输入正确的编码' });
    // Blocks a second submission during the request; the `finally` below releases the button after
    // a failure as well.
    this.submitable = false;
    try {
      await this.CCCF(code);
    } finally {
      this.submitable = true;
    }
  }

  shhowshadow(): void {
    this.shadow = !this.shadow;
  }

  private async CCCF(code: string): Promise<void> {
    const products = await this.basePageService.whileLoading(this.stay.during(this.scanService.getCccf(code)), {
      message: '加载中...',
    });
    // Without a result there is nothing to show, which differs from an empty list: that one means
    // the code was not found.
    if (!products) return;
    // Also hides the overlay of an earlier search once products are found.
    this.shadow = !products.length;
    if (this.shadow) return;
    // Must be stored before navigating. Two products open the list, a single one opens its details
    // directly.
    this.cccfService.setDevices(products);
    await this.navigation.navigateForward(products.length > 1 ? '/cccf-devices' : '/cccf-details');
  }
}
