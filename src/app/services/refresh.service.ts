import { Injectable } from '@angular/core';

/** Remembers which screens show data that was changed elsewhere, until they are next seen. */
@Injectable({ providedIn: 'root' })
export class RefreshService {
  private readonly needRefreshPages: string[] = [];

  addPage(name: string): void {
    this.needRefreshPages.push(name);
  }

  removePage(name: string): void {
    const index = this.needRefreshPages.indexOf(name);
    if (index >= 0) this.needRefreshPages.splice(index, 1);
  }

  isNeedRefresh(name: string): boolean {
    return this.needRefreshPages.includes(name);
  }
}
