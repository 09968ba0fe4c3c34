import { Injectable } from '@angular/core';

/** Remembers which screens show data that was changed elsewhere, until they are next seen. */
@Injectable({ providedIn: 'root' })
export class RefreshService {
  private readonly needRefreshPages = new Set<string>();

  addPage(name: string): void {
    this.needRefreshPages.add(name);
  }

  removePage(name: string): void {
    this.needRefreshPages.delete(name);
  }

  isNeedRefresh(name: string): boolean {
    return this.needRefreshPages.has(name);
  }
}
