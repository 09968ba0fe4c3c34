import { Observable, catchError, defer, filter, map, merge, of, switchMap, take, throwError, throwIfEmpty, timer } from 'rxjs';
import { isMissing } from '@app/services/request/readers';

/**
 * What the backend answers or, where it can't be reached or keeps silent for so many milliseconds, the copy on the phone. Who has
 * none waits on, and learns how the request failed. A refusal is an answer: no copy stands in for it.
 */
export function orCopy<T>(request: Observable<T>, readCopy: () => Promise<T | undefined>, patience = 8000): Observable<T> {
  const copy = defer(readCopy).pipe(
    catchError((error: unknown) => {
      console.warn('The copies on the phone cannot be read', error);
      return of(undefined);
    }),
    filter((found) => found !== undefined),
    map((found) => found as T),
  );
  const answer = request.pipe(
    catchError((failure: unknown) => (isMissing(failure) ? throwError(() => failure) : copy.pipe(throwIfEmpty(() => failure)))),
  );
  return merge(answer, timer(patience).pipe(switchMap(() => copy))).pipe(take(1));
}
