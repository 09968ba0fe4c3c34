import { Observable, ReplaySubject, share } from 'rxjs';

/** Milliseconds within which several screens that open together ask the same. */
const moment = 1000;

/** Lets all who ask at the same moment, and in the same scope, have one answer. A lost one is asked for again. */
export function askOnce<R>(ask: () => Observable<R>, scope: () => unknown): () => Observable<R> {
  let last: { scope: unknown; since: number; answer: Observable<R> } | undefined;
  return () => {
    const now = performance.now();
    if (last && last.scope === scope() && now - last.since < moment) return last.answer;
    const answer = ask().pipe(share({ connector: () => new ReplaySubject(1), resetOnComplete: false }));
    last = { scope: scope(), since: now, answer };
    return answer;
  };
}
