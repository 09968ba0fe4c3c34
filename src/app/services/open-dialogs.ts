import { DOCUMENT, Injectable, inject } from '@angular/core';

type Dialog = HTMLElementTagNameMap['ion-modal' | 'ion-popover' | 'ion-alert' | 'ion-action-sheet' | 'ion-loading'];

/** The role of dialogs that the app closes itself, without asking the user about unsaved changes. */
export const closedByApp = 'app';

/** Ionic's CSS class of hidden dialogs. */
const hidden = 'overlay-hidden';

/** Whether the user must answer the dialog, such as the user agreement. */
const isCompulsory = (dialog: Dialog) => dialog.localName !== 'ion-loading' && dialog.backdropDismiss === false;

/**
 * Finds and closes open dialogs, menus and loading indicators. Toasts are not included, because they close by
 * themselves.
 */
@Injectable({ providedIn: 'root' })
export class OpenDialogs {
  private readonly document = inject(DOCUMENT);

  /** The visible dialogs, the topmost last. */
  get shown(): Dialog[] {
    return this.all.filter(({ classList }) => !classList.contains(hidden));
  }

  /** The visible dialogs, except those that the user must answer. */
  get closable(): Dialog[] {
    return this.shown.filter((dialog) => !isCompulsory(dialog));
  }

  closeAll(): Promise<void> {
    return this.close(this.all);
  }

  async close(dialogs: Dialog[]): Promise<void> {
    // One after the other, because Ionic makes the screen accessible to screen readers again only with the last dialog.
    for (const dialog of dialogs.reverse()) await dialog.dismiss(undefined, closedByApp);
  }

  /** Closes the top dialog or menu, if a tap outside would close it. Returns whether one was open. */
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

  hide(dialogs: Dialog[], isHidden: boolean): void {
    const left = dialogs.filter(({ isConnected }) => isConnected);
    if (!left.length) return;
    for (const { classList } of left) classList.toggle(hidden, isHidden);
    // Ionic sets the same class and attribute when it opens and closes dialogs.
    const isCovered = this.shown.length > 0;
    this.document.body.classList.toggle('backdrop-no-scroll', isCovered);
    const screens = this.document.querySelector('ion-router-outlet');
    if (isCovered) screens?.setAttribute('aria-hidden', 'true');
    else screens?.removeAttribute('aria-hidden');
  }

  private get all(): Dialog[] {
    return [...this.document.querySelectorAll<Dialog>('ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading')];
  }
}
