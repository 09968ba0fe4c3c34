import { Observable, ReplaySubject, share } from 'rxjs';

/** Calls within this time share one request, in ms. */
const moment = 1000;

/**
 * Returns a function that sends a request. Calls at about the same time and in the same scope share one response. A
 * failed request is sent again.
 */
export function shareRequest<R>(ask: () => Observable<R>, scope: () => unknown): () => Observable<R> {
  let last: { scope: unknown; since: number; answer: Observable<R> } | undefined;
  return () => {
    const now = performance.now();
    if (last && last.scope === scope() && now - last.since < moment) return last.answer;
    const answer = ask().pipe(share({ connector: () => new ReplaySubject(1), resetOnComplete: false }));
    last = { scope: scope(), since: now, answer };
    return answer;
  };
}
