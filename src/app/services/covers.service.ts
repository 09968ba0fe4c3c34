import { DOCUMENT, Injectable, inject } from '@angular/core';

type Cover = HTMLElementTagNameMap['ion-modal' | 'ion-popover' | 'ion-alert' | 'ion-action-sheet' | 'ion-loading'];

/** Covers that are hidden for a while. */
export interface SetAside {
  bringBack: () => void;
  close: () => void;
}

/** By this the UI kit knows a cover that is not shown. */
const hidden = 'overlay-hidden';

/** What lies over the screens, whoever opened it. Toasts are none: they go by themselves. */
@Injectable({ providedIn: 'root' })
export class CoversService {
  private readonly document = inject(DOCUMENT);

  /** The topmost last. */
  get shown(): Cover[] {
    return this.all.filter(({ classList }) => !classList.contains(hidden));
  }

  closeAll(): Promise<void> {
    return this.close(this.all);
  }

  closeShown(): Promise<void> {
    return this.close(this.shown);
  }

  /** Hides what lies over a screen, while others are opened above that. */
  setAside(): SetAside {
    const covers = this.shown;
    this.hide(covers, true);
    return { bringBack: () => this.hide(covers, false), close: () => void this.close(covers) };
  }

  private get all(): Cover[] {
    return [...this.document.querySelectorAll<Cover>('ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading')];
  }

  private async close(covers: Cover[]): Promise<void> {
    // From the top, one after the other: the UI kit gives the screen back to screen readers only with the last one.
    for (const cover of covers.reverse()) await cover.dismiss();
  }

  private hide(covers: Cover[], isHidden: boolean): void {
    const left = covers.filter(({ isConnected }) => isConnected);
    if (!left.length) return;
    for (const { classList } of left) classList.toggle(hidden, isHidden);
    // As the UI kit does when it opens and closes them.
    this.document.body.classList.toggle('backdrop-no-scroll', !isHidden);
    const screens = this.document.querySelector('ion-router-outlet');
    if (isHidden) screens?.removeAttribute('aria-hidden');
    else screens?.setAttribute('aria-hidden', 'true');
  }
}
