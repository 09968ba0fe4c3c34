/*
 * Dialog that shows a new version with its description and leads to the place where the phone gets
 * it. Updating opens that address and leaves the dialog open; `close` removes it.
 */
import { Component, Input, inject } from '@angular/core';
import { environment } from '../../environments/environment';
import { BrowserService } from '@app/platform/browser';
import { PhoneService } from '@app/platform/phone';
import { RichLinksDirective } from '@app/components/ui/rich-text/rich-links.directive';
import { OverlayService } from '@app/services/overlay.service';

@Component({
  selector: 'app-update',
  templateUrl: 'update.component.html',
  styleUrl: 'update.component.scss',
  imports: [RichLinksDirective],
})
export class UpdateComponent {
  @Input() version = '';
  /** HTML. */
  @Input() content = '';
  private readonly phone = inject(PhoneService);
  private readonly browser = inject(BrowserService);
  private readonly overlays = inject(OverlayService);

  update(): void {
    if (this.phone.isAndroid) void this.browser.open(environment.appAndroidUrl);
    // The setting must have no scheme, because `itms-apps:` is put before it to open the App Store
    // app.
    if (this.phone.isIos) void this.browser.open(`itms-apps://${environment.appStoreUrl}`);
  }

  close(): void {
    void this.overlays.close();
  }
}
