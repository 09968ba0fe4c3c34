/*
 * Lets the user choose one of the quality levels that the backend lists, and keeps the choice in
 * local storage on this device. The selection starts from the stored value and is written back
 * only when the user finishes, so leaving the page in another way changes nothing.
 */
import { Component, OnInit, inject } from '@angular/core';
import { LocalStorageService } from '@app/platform/local-storage';
import { AppInfo } from '@app/services/app-info';
import { BasePageService } from '@app/services/base-page.service';
import { holdWork } from '@app/services/unsaved-work';
import { UserService } from '@app/services/user.service';

const clarityKey = 'clarityType';

/** Setting for the quality of photos. The value of each option is the JPEG quality. */
@Component({ selector: 'app-clarity', templateUrl: 'clarity.page.html', styleUrl: 'clarity.page.scss', standalone: false })
export class ClarityPage implements OnInit {
  clarity: string;
  /** Undefined while loading. */
  clarityList?: AppInfo[];
  private readonly storage = inject(LocalStorageService);
  private readonly userService = inject(UserService);
  private readonly basePageService = inject(BasePageService);

  constructor() {
    holdWork();
    // An empty stored value also falls back to 0.8.
    this.clarity = this.storage.get(clarityKey) || '0.8';
  }

  ngOnInit(): void {
    this.loadClarity();
  }

  loadClarity(): void {
    this.clarityList = undefined;
    this.userService.getAppInfoList({ typeCode: 'CLARITY' }).subscribe((levels) => (this.clarityList = levels));
  }

  done(): void {
    // Without a selection, the page stays open and the stored value is kept.
    if (!this.clarity) return;
    this.storage.set(clarityKey, this.clarity);
    this.basePageService.wayBack()();
  }
}
