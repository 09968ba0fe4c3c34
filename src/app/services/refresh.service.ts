import { Injectable } from '@angular/core';

/** Remembers which screens show data that was changed elsewhere, so that each of them reloads when it is next seen. */
@Injectable({ providedIn: 'root' })
export class RefreshService {
  /** How many changes there have been, of whatever data. */
  changes = 0;
  /** The number of the last change for each screen name. */
  private readonly needRefreshPages = new Map<string, number>();

  addPage(name: string): void {
    this.needRefreshPages.set(name, ++this.changes);
  }

  /** `since` is what `changes` was when the screen last read its data: several screens may have the same name. */
  isNeedRefresh(name: string, since = 0): boolean {
    return (this.needRefreshPages.get(name) ?? 0) > since;
  }
}
