import { Injectable } from '@angular/core';

/** Remembers which screens show data that was changed elsewhere. Each of them reloads the next time it is shown. */
@Injectable({ providedIn: 'root' })
export class RefreshService {
  changes = 0;
  /** The value of `changes` at the last change, by screen name. */
  private readonly needRefreshPages = new Map<string, number>();

  addPage(name: string): void {
    this.needRefreshPages.set(name, ++this.changes);
  }

  /** Whether a screen must reload. `since` is the value of `changes` when it last loaded its data. */
  isNeedRefresh(name: string, since = 0): boolean {
    return (this.needRefreshPages.get(name) ?? 0) > since;
  }
}
