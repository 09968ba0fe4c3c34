import { HttpContextToken, HttpHeaders } from '@angular/common/http';
import { firstValueFrom, timer } from 'rxjs';

export const formHttpOptions = {
  headers: new HttpHeaders({
    Accept: 'application/json',
    'Content-Type': 'application/x-www-form-urlencoded',
    'X-Requested-With': 'XMLHttpRequest',
  }),
};

/** Without a content type, so that a multipart body states its own. */
export const uploadHttpOptions = {
  headers: new HttpHeaders({ Accept: 'application/json', 'X-Requested-With': 'XMLHttpRequest' }),
};

/** Milliseconds without progress after which a request is given up. */
export const requestTimeout = 20_000;
/** The same for a request that changes data: the backend may need longer to save than to read. */
export const orderTimeout = 60_000;

/** The timeout of a single request. */
export const timeLimit = new HttpContextToken(() => requestTimeout);

/** Marks a request that changes data: it is not repeated automatically, because the backend may have carried it out. */
export const sentOnce = new HttpContextToken(() => false);

/** The timeout of an order that saves many records at once. */
export const bulkTimeout = (count: number): number => orderTimeout + 1000 * count;

/** Whether the backend may still be at work on an order that was sent at `sentAt` and got no reply. */
export function mayBeInProgress(sentAt: number, timeout = orderTimeout): boolean {
  const age = Date.now() - sentAt;
  // Less than nothing: the phone's clock was set back.
  return age >= 0 && age < timeout;
}

/** Milliseconds between two questions whether an order has been carried out. */
const pause = 3000;

/** Asks whether an order was carried out until it was, or can no longer be in progress. Resolves to the last answer. */
export async function askUntilExpired<T>(sentAt: number, ask: () => Promise<T>, timeout = orderTimeout): Promise<T> {
  for (;;) {
    const isLast = !mayBeInProgress(sentAt, timeout);
    const answer = await ask();
    if (answer === true || isLast) return answer;
    await firstValueFrom(timer(pause));
  }
}
