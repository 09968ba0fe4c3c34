import { Observable, of, switchMap } from 'rxjs';
import { PageReply, isMissing } from './readers';

/** The rows of all pages, however few the backend gives at a time. */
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
