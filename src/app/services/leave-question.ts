import { Injectable, Injector, inject } from '@angular/core';
import { BasePageService } from './base-page.service';
import { UnsavedWork } from './unsaved-work';

/** Asks for confirmation before a form with unsaved changes closes. */
@Injectable({ providedIn: 'root' })
export class LeaveQuestion {
  private readonly work = inject(UnsavedWork);
  private readonly injector = inject(Injector);
  private isAsking = false;

  /** Resolves to true if the forms of a screen or sheet have no unsaved changes, or if the user discards them. */
  async mayClose(screen: HTMLElement): Promise<boolean> {
    if (!this.work.isChangedIn(screen)) return true;
    if (this.isAsking) return false;
    this.isAsking = true;
    // Injected late: BasePageService depends on NavController, which depends on this service.
    const asking = this.injector.get(BasePageService).confirm({ message: '放弃已填写的内容？' });
    const isGivenUp = await asking.finally(() => (this.isAsking = false));
    if (isGivenUp) this.work.releaseIn(screen);
    return isGivenUp;
  }
}
