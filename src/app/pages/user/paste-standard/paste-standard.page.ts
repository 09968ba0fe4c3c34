import { Component } from '@angular/core';
import { InfoPage } from '@app/pages/user/info-page/info-page';

/** Where and how the labels of check points are to be stuck. */
@Component({
  selector: 'app-paste-standard',
  templateUrl: '../info-page/info-page.html',
  styleUrl: 'paste-standard.page.scss',
  standalone: false,
})
export class PasteStandardPage extends InfoPage {
  title = '二维码贴码标准';
  protected readonly typeCode = 'PASTE_STANDARD';
}
