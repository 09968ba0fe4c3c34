import { Injectable, inject } from '@angular/core';
import { OpenDialogs } from './open-dialogs';
import { Screen, ScreenStack } from './screen-stack';
import { UnsavedWork } from './unsaved-work';

/** Hides the dialogs of a screen with unsaved work while an NFC tag or a notification opens other screens above it. */
@Injectable({ providedIn: 'root' })
export class HiddenDialogs {
  private readonly dialogs = inject(OpenDialogs);
  private readonly stack = inject(ScreenStack);
  private readonly work = inject(UnsavedWork);
  private readonly hidden = new Map<Screen, OpenDialogs['closable']>();

  constructor() {
    const showAgain = (screen: Screen) => this.dialogs.hide(this.take(screen), false);
    this.stack.returned.subscribe(showAgain);
    this.stack.opened.subscribe(showAgain);
    this.stack.closed.subscribe((screen) => void this.dialogs.close(this.take(screen)));
  }

  /**
   * Call this before a screen opens without a tap of the user. It closes or hides the open dialogs, except those that
   * need a response.
   */
  async closeOrHide(): Promise<void> {
    const { top } = this.stack;
    const { closable } = this.dialogs;
    if (!top || !this.work.isIn(top.element)) return this.dialogs.close(closable);
    this.hidden.set(top, [...this.take(top), ...closable]);
    this.dialogs.hide(closable, true);
  }

  private take(screen: Screen): OpenDialogs['closable'] {
    const dialogs = this.hidden.get(screen) ?? [];
    this.hidden.delete(screen);
    return dialogs;
  }
}
