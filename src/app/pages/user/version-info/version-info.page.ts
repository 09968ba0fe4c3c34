import { Component, inject } from '@angular/core';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { InfoPage } from '@app/pages/user/info-page';

/** Description of the features. Tapping a picture enlarges it. */
@Component({
  selector: 'app-version-info',
  templateUrl: '../../../components/ui/info-detail/info-detail-page.html',
  styleUrl: 'version-info.page.scss',
  host: { '(click)': 'preview($event)' },
  standalone: false,
})
export class VersionInfoPage extends InfoPage {
  protected readonly defaultTitle = '功能介绍';
  protected readonly typeCode = 'FUNCTION_INTRODUCTION';
  private readonly gallery = inject(PreviewService);

  /** Enlarges the tapped picture. The user can swipe to the pictures next to it. */
  preview(event: Event): void {
    const tapped = event.target;
    if (!(tapped instanceof HTMLImageElement)) return;
    const pictures = [...tapped.parentElement!.querySelectorAll(':scope > img')] as HTMLImageElement[];
    void this.gallery.open(
      pictures.map(({ src }) => src),
      pictures.indexOf(tapped),
    );
  }
}
