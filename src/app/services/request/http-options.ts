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

/** How many milliseconds a request may go without a sign from the backend: nobody waits longer for what does not move. */
export const patience = 20_000;

/**
 * Waits until a request that was sent at a time has arrived or never will. After a broken connection, or the end of the app, the
 * backend may still be at work on it: asked earlier, it would say that it has nothing.
 */
export const hadItsTime = (sentAt: number): Promise<unknown> =>
  firstValueFrom(timer(Math.min(patience, sentAt + patience - Date.now())));

/** Marks a request that must not be repeated while it is unknown whether the backend has carried it out. */
export const sentOnce = new HttpContextToken(() => false);
