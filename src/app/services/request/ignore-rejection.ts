import { EMPTY, Observable, catchError, throwError } from 'rxjs';
import { isMissing } from './readers';

/** Ignores a rejection by the backend; for requests that the user has not started. */
export const ignoreRejection = <T>(request: Observable<T>): Observable<T> =>
  request.pipe(catchError((failure: unknown) => (isMissing(failure) ? EMPTY : throwError(() => failure))));
