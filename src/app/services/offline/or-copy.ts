import { Observable, catchError, defer, filter, map, merge, of, switchMap, take, throwIfEmpty, timer } from 'rxjs';

/** After so many milliseconds without an answer a copy will do. */
const copyPatience = 8000;

/**
 * What the backend answers or, where it fails or keeps silent, the copy on the phone. Who has none has nothing better to do than
 * to wait on, and learns how the request failed.
 */
export function orCopy<T>(request: Observable<T>, readCopy: () => Promise<T | undefined>): Observable<T> {
  const copy = defer(readCopy).pipe(
    catchError((error: unknown) => {
      console.warn('The copies on the phone cannot be read', error);
      return of(undefined);
    }),
    filter((found) => found !== undefined),
    map((found) => found as T),
  );
  const answer = request.pipe(catchError((failure: unknown) => copy.pipe(throwIfEmpty(() => failure))));
  return merge(answer, timer(copyPatience).pipe(switchMap(() => copy))).pipe(take(1));
}
