import { Injectable, inject } from '@angular/core';
import { CoversService } from './covers.service';
import { Screen, ScreenStack } from './screen-stack';
import { UnsavedWork } from './unsaved-work';

/** Hides the dialogs of a screen with unsaved work while an NFC tag or a notification opens other screens above it. */
@Injectable({ providedIn: 'root' })
export class ScreenCovers {
  private readonly covers = inject(CoversService);
  private readonly stack = inject(ScreenStack);
  private readonly work = inject(UnsavedWork);
  private readonly hidden = new Map<Screen, CoversService['closable']>();

  constructor() {
    const showAgain = (screen: Screen) => this.covers.hide(this.take(screen), false);
    this.stack.returned.subscribe(showAgain);
    this.stack.opened.subscribe(showAgain);
    this.stack.closed.subscribe((screen) => void this.covers.close(this.take(screen)));
  }

  /**
   * Call this before a screen opens without a tap of the user. It closes or hides the open dialogs, except those that
   * need a response.
   */
  async clear(): Promise<void> {
    const { top } = this.stack;
    const { closable } = this.covers;
    if (!top || !this.work.isIn(top.element)) return this.covers.close(closable);
    this.hidden.set(top, [...this.take(top), ...closable]);
    this.covers.hide(closable, true);
  }

  private take(screen: Screen): CoversService['closable'] {
    const covers = this.hidden.get(screen) ?? [];
    this.hidden.delete(screen);
    return covers;
  }
}
