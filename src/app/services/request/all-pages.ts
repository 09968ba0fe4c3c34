import { Observable, of, switchMap } from 'rxjs';
import { PageReply, isMissing } from './readers';

/** Loads all pages and emits their rows as one array. */
export function readAllPages<T>(ask: (pageIndex: number) => Observable<PageReply<T>>): Observable<T[]> {
  const readFrom = (pageIndex: number, before: T[], known = 0): Observable<T[]> =>
    ask(pageIndex).pipe(
      switchMap((reply) => {
        if (isMissing(reply)) return of(reply);
        const rows = [...before, ...reply.rows];
        // Some backends send the total only with the first page.
        const total = reply.total || known;
        return reply.rows.length && rows.length < total ? readFrom(pageIndex + 1, rows, total) : of(rows);
      }),
    );
  return readFrom(1, []);
}
