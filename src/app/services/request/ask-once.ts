import { Observable, finalize, share } from 'rxjs';

/** Milliseconds within which several screens that open together ask the same. */
const moment = 1000;

/** Lets all who ask at the same moment, and in the same scope, have one answer. */
export function askOnce<R>(ask: () => Observable<R>, scope: () => unknown): () => Observable<R> {
  let running: { scope: unknown; since: number; answer: Observable<R> } | undefined;
  return () => {
    const now = performance.now();
    if (running && running.scope === scope() && now - running.since < moment) return running.answer;
    const answer = ask().pipe(
      finalize(() => {
        if (running?.answer === answer) running = undefined;
      }),
      share(),
    );
    running = { scope: scope(), since: now, answer };
    return answer;
  };
}
