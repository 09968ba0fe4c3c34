import { EMPTY, Observable, catchError, throwError } from 'rxjs';
import { isMissing } from './readers';

/** Of what nobody has asked for, a refusal is no news. */
export const withoutRefusals = <T>(request: Observable<T>): Observable<T> =>
  request.pipe(catchError((failure: unknown) => (isMissing(failure) ? EMPTY : throwError(() => failure))));
