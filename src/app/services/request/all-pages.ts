import { Observable, of, switchMap } from 'rxjs';
import { isEqual } from '@app/services/kept/merge-changes';
import { PageReply, isMissing } from './readers';

/** Loads all pages and emits their rows as one array. */
export function readAllPages<T>(ask: (pageIndex: number) => Observable<PageReply<T>>): Observable<T[]> {
  const readFrom = (pageIndex: number, before: T[], last: T[], known = Infinity): Observable<T[]> =>
    ask(pageIndex).pipe(
      switchMap((reply) => {
        if (isMissing(reply)) return of(reply);
        // Some backends repeat the last page instead of sending an empty one.
        if (isEqual(reply.rows, last)) return of(before);
        const rows = [...before, ...reply.rows];
        // Some backends send the total only with the first page.
        const total = Math.min(reply.total || Infinity, known);
        return rows.length < total ? readFrom(pageIndex + 1, rows, reply.rows, total) : of(rows);
      }),
    );
  return readFrom(1, [], []);
}
