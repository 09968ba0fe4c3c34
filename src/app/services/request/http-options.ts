import { HttpContextToken, HttpHeaders } from '@angular/common/http';
import { firstValueFrom, timer } from 'rxjs';
import { isMissing } from './readers';

export const formHttpOptions = {
  headers: new HttpHeaders({
    Accept: 'application/json',
    'Content-Type': 'application/x-www-form-urlencoded',
    'X-Requested-With': 'XMLHttpRequest',
  }),
};

/** Without a content type, because the browser adds it to multipart bodies. */
export const uploadHttpOptions = {
  headers: new HttpHeaders({ Accept: 'application/json', 'X-Requested-With': 'XMLHttpRequest' }),
};

/** Time limit without progress for a request, in ms. */
export const requestTimeout = 20_000;
/** Time limit without progress for a request that changes data, which can take the backend longer. */
export const orderTimeout = 60_000;

/** The timeout of a single request. */
export const timeLimit = new HttpContextToken(() => requestTimeout);

/** Marks a request that changes data. It is not repeated automatically, because the backend may have executed it. */
export const sentOnce = new HttpContextToken(() => false);

/** The timeout of a request that saves many records at once. */
export const bulkTimeout = (count: number): number => orderTimeout + 1000 * count;

/** Whether the backend may still be processing an order that was sent at `sentAt` and got no response. */
export function mayBeInProgress(sentAt: number, timeout = orderTimeout): boolean {
  const age = Date.now() - sentAt;
  // The age is negative if the phone's clock was set back.
  return age >= 0 && age < timeout;
}

/** Pause between two checks whether an order was executed, in ms. */
const pause = 3000;

/**
 * Calls `ask` until it returns true or `Missing.gone`, or until the order can't be in progress any more. Resolves to the
 * last result.
 */
export async function pollUntilExpired<T>(sentAt: number, ask: () => Promise<T>, timeout = orderTimeout): Promise<T> {
  for (;;) {
    const isLast = !mayBeInProgress(sentAt, timeout);
    const answer = await ask();
    if (answer === true || isLast || (isMissing(answer) && answer.isGone)) return answer;
    await firstValueFrom(timer(pause));
  }
}
