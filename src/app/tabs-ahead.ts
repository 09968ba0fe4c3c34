import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { EMPTY, Observable, switchMap, timer } from 'rxjs';

const calm = 1000;

/** Fetches the tabs while the user looks at the first screen: one of them comes next. */
@Injectable({ providedIn: 'root' })
export class TabsAhead implements PreloadingStrategy {
  preload({ path }: Route, load: () => Observable<unknown>): Observable<unknown> {
    return path === '' || /^tab\d$/.test(path ?? '') ? timer(calm).pipe(switchMap(load)) : EMPTY;
  }
}
