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

/** Resolves when an order that was sent at `sentAt` can no longer be in progress in the backend. */
export const orderExpired = (sentAt: number): Promise<unknown> =>
  firstValueFrom(timer(Math.min(orderTimeout, sentAt + orderTimeout - Date.now())));
