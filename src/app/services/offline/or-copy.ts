import { Observable, catchError, defer, filter, map, merge, of, switchMap, take, throwError, throwIfEmpty, timer } from 'rxjs';
import { isMissing } from '@app/services/request/readers';

/**
 * Emits the response to a request. If the backend is unreachable or does not respond within `patience` ms, it emits the
 * copy on the phone instead, if there is one. If the backend rejects the request, no copy is used.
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
