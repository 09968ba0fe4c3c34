import { Observable, catchError, defer, filter, map, merge, of, switchMap, take, throwError, throwIfEmpty, timer } from 'rxjs';
import { Missing, isMissing } from '@app/services/request/readers';

/** After so many milliseconds without an answer a copy will do. */
const copyPatience = 8000;

/**
 * What the backend answers or, where it can't be reached or keeps silent, the copy on the phone. Who has none waits on, and learns
 * how the request failed. A refusal is an answer, which ends in an error here.
 */
export function orCopy<T>(request: Observable<T | Missing>, readCopy: () => Promise<T | undefined>): Observable<T> {
  const copy = defer(readCopy).pipe(
    catchError((error: unknown) => {
      console.warn('The copies on the phone cannot be read', error);
      return of(undefined);
    }),
    filter((found) => found !== undefined),
    map((found) => found as T),
  );
  const answer = request.pipe(
    catchError((failure: unknown) => copy.pipe(throwIfEmpty(() => failure))),
    switchMap((told) => (isMissing(told) ? throwError(() => told) : of(told))),
  );
  return merge(answer, timer(copyPatience).pipe(switchMap(() => copy))).pipe(take(1));
}
