import { HttpErrorResponse, HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, filter, throwError } from 'rxjs';
import { SignedInState } from '@app/services/session/signed-in-state';

/**
 * Drops responses to requests from an earlier session, so that they do not affect the current one. Removes the query
 * from the URLs in errors, because it contains the access token.
 */
@Injectable()
export class SessionInterceptor implements HttpInterceptor {
  private readonly state = inject(SignedInState);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const { session } = this.state;
    // A logout ends the session before its response arrives.
    const isLogout = request.url.endsWith('/userLogout');
    const goesOn = () => isLogout || session === undefined || session === this.state.session;
    return next.handle(request).pipe(
      catchError((failure: HttpErrorResponse) => (goesOn() ? throwError(() => withoutQuery(failure)) : [])),
      filter(goesOn),
    );
  }
}

function withoutQuery(failure: HttpErrorResponse): HttpErrorResponse {
  if (!(failure instanceof HttpErrorResponse)) return failure;
  const { error, headers, status, statusText, url } = failure;
  return new HttpErrorResponse({ error: error as unknown, headers, status, statusText, url: url?.split('?')[0] });
}
