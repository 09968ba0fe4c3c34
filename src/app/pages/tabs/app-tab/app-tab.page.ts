/*
 * Splits the offered features into a fixed, ordered selection and the rest, and opens the one that
 * is tapped.
 */
import { Component, inject } from '@angular/core';
import { isOffered, offeredApps } from '@app/services/app-catalogue';
import { BasePageService } from '@app/services/base-page.service';
import { DragService } from '@app/services/drag.service';

/** Tab with all features. */
@Component({ selector: 'app-app-tab', templateUrl: 'app-tab.page.html', standalone: false })
export class AppTabPage {
  readonly commonApps = [14, 16, 29, 27, 13, 15, 17, 23, 1, 3, 2, 21, 22].filter(isOffered);
  /**
   * Must stay below commonApps, since fields are initialised in order. If 14 is in commonApps,
   * offeredApps [14, 5] leaves [5].
   */
  readonly solutions = offeredApps.filter((id) => !this.commonApps.includes(id));
  private readonly dragService = inject(DragService);
  private readonly basePageService = inject(BasePageService);

  open(id: number): void {
    void this.dragService.gotoPage(id);
    this.basePageService.hideStatusBar();
  }
}
