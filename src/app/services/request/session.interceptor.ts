import { HttpErrorResponse, HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, filter, throwError } from 'rxjs';
import { SignedInState } from '@app/services/session/signed-in-state';

/**
 * Stands between the wire and whoever asked. What was asked in a session that has ended since is not answered any more: late
 * replies would reach into the next one. And no failure tells the address that it came from, which holds the access token.
 */
@Injectable()
export class SessionInterceptor implements HttpInterceptor {
  private readonly state = inject(SignedInState);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const { session } = this.state;
    const goesOn = () => session === undefined || session === this.state.session;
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
