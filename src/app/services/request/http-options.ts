import { HttpContextToken, HttpHeaders } from '@angular/common/http';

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

/** Marks a request that must not be repeated while it is unknown whether the backend has carried it out. */
export const sentOnce = new HttpContextToken(() => false);
