import { DOCUMENT, Injectable, inject } from '@angular/core';

type Cover = HTMLElementTagNameMap['ion-modal' | 'ion-popover' | 'ion-alert' | 'ion-action-sheet' | 'ion-loading'];

/** The role of dialogs that the app itself closes: their user is not asked whether he gives up his changes. */
export const closedByApp = 'app';

/** The UI kit's class of a dialog that is not shown. */
const hidden = 'overlay-hidden';

/** A dialog that the user must answer, such as the agreement. */
const isCompulsory = (cover: Cover) => cover.localName !== 'ion-loading' && cover.backdropDismiss === false;

/** The open dialogs, menus and loading indicators, whoever opened them. Toasts are not among them: they close by themselves. */
@Injectable({ providedIn: 'root' })
export class CoversService {
  private readonly document = inject(DOCUMENT);

  /** The topmost last. */
  get shown(): Cover[] {
    return this.all.filter(({ classList }) => !classList.contains(hidden));
  }

  /** The shown dialogs without those that the user must answer. */
  get closable(): Cover[] {
    return this.shown.filter((cover) => !isCompulsory(cover));
  }

  /** Called at the end of a session. */
  closeAll(): Promise<void> {
    return this.close(this.all);
  }

  async close(covers: Cover[]): Promise<void> {
    // From the top, one after the other: the UI kit gives the screen back to screen readers only with the last one.
    for (const cover of covers.reverse()) await cover.dismiss(undefined, closedByApp);
  }

  /** Closes what a tap outside would close, as the phone's back button does. Returns whether anything was open. */
  goBack(): boolean {
    const top = this.shown.at(-1);
    if (top) {
      if (top.backdropDismiss) void top.dismiss();
      return true;
    }
    const menu = this.document.querySelector<HTMLIonMenuElement>('ion-menu.show-menu:not(.ion-page-hidden *)');
    void menu?.close();
    return !!menu;
  }

  hide(covers: Cover[], isHidden: boolean): void {
    const left = covers.filter(({ isConnected }) => isConnected);
    if (!left.length) return;
    for (const { classList } of left) classList.toggle(hidden, isHidden);
    // As the UI kit does when it opens and closes them.
    const isCovered = this.shown.length > 0;
    this.document.body.classList.toggle('backdrop-no-scroll', isCovered);
    const screens = this.document.querySelector('ion-router-outlet');
    if (isCovered) screens?.setAttribute('aria-hidden', 'true');
    else screens?.removeAttribute('aria-hidden');
  }

  private get all(): Cover[] {
    return [...this.document.querySelectorAll<Cover>('ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading')];
  }
}
