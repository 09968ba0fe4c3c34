/*
 * Fills the shared scan view with a button for manual input, and hands the text passed to `take`
 * to `getData`, whose work is given to `resumeScanAfter`. The title of the input screen travels as
 * a matrix parameter in the path.
 */
import { Component } from '@angular/core';
import { ScannerPage } from '@app/components/ui/scanner/scanner-page';
import { Scanner } from '@app/platform/scanner';

/** Scanner for certification labels. */
@Component({
  selector: 'app-scan-cccf',
  template: `
    <app-scan-view [ready]="scaning" [lit]="islight" (light)="enableLight()" (leave)="back()">
      <button type="button" (click)="inputQr()"><ion-icon name="create-outline" aria-hidden="true" />输入编码</button>
    </app-scan-view>
  `,
  providers: [Scanner],
  standalone: false,
})
export class ScanCccfPage extends ScannerPage {
  inputQr(): void {
    void this.open('/manual-input;title=CCCF查询', { skipLocationChange: true });
  }

  protected override take(text: string): void {
    void this.resumeScanAfter(this.getData(text));
  }
}
