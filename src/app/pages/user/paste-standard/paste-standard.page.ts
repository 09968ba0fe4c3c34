/*
 * Shows the backend's text for the type code PASTE_STANDARD in the shared info-detail template,
 * with a style sheet of its own. The inherited InfoPage does the rest.
 */
import { Component } from '@angular/core';
import { InfoPage } from '@app/pages/user/info-page';

/** Instructions for placing the labels of check points. */
@Component({
  selector: 'app-paste-standard',
  templateUrl: '../../../components/ui/info-detail/info-detail-page.html',
  styleUrl: 'paste-standard.page.scss',
  standalone: false,
})
export class PasteStandardPage extends InfoPage {
  protected readonly defaultTitle = '二维码贴码标准';
  protected readonly typeCode = 'PASTE_STANDARD';
}
