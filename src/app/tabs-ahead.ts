import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { EMPTY, Observable, shareReplay, switchMap, timer } from 'rxjs';

/** Loads the tabs one second after the start, because the user opens one of them next. */
@Injectable({ providedIn: 'root' })
export class TabsAhead implements PreloadingStrategy {
  private readonly firstLook = timer(1000).pipe(shareReplay(1));

  preload({ path }: Route, load: () => Observable<unknown>): Observable<unknown> {
    return path === '' || /^tab\d$/.test(path ?? '') ? this.firstLook.pipe(switchMap(load)) : EMPTY;
  }
}
