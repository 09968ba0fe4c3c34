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
 * Done once a request that went out at a time has arrived, or never will. Nobody knows of one whose connection broke, or whose
 * app was ended: the backend may still be at it, and to ask for it earlier would tell that it isn't there.
 */
export const hadItsTime = (sentAt: number): Promise<unknown> =>
  firstValueFrom(timer(Math.min(patience, sentAt + patience - Date.now())));

/** Marks a request that must not be repeated while it is unknown whether the backend has carried it out. */
export const sentOnce = new HttpContextToken(() => false);
