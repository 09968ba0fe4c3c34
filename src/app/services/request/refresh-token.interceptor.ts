import { HttpErrorResponse, HttpEvent, HttpHandler, HttpInterceptor, HttpRequest, HttpResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, Observable, catchError, delay, finalize, of, shareReplay, switchMap, tap, throwError, timeout } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { sentOnce, timeLimit } from './http-options';
import { ObjectReply, isSuccess, isTokenRejected } from './reply-envelope';

const resendDelay = 1000;
const noAnswer = 'No answer';

/** Renews expired access tokens, repeats a failed request once, and cancels requests that get no response. */
@Injectable()
export class RefreshTokenInterceptor implements HttpInterceptor {
  /** The current renewal, shared by all requests that need a new token. */
  private renewal?: Observable<string>;
  private readonly state = inject(SignedInState);
  private readonly injector = inject(Injector);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (request.url.endsWith('/accessRefresh')) return send(request, next);
    const { session } = this.state;
    return sendWithToken(request, next).pipe(
      catchError((failure: HttpErrorResponse) => {
        const token = this.handleToken(failure, request);
        // A request with an expired token was not executed, so it can be repeated. After a timeout, the user should not
        // wait a second time.
        const mayRepeat = isForToken(failure)
          ? !!tokenOf(request)
          : failure.statusText !== noAnswer && !request.context.get(sentOnce);
        if (!mayRepeat) return token.pipe(switchMap(() => throwError(() => failure)));
        return token.pipe(
          delay(resendDelay),
          // If another user has logged in, the request must not be sent with that user's token.
          switchMap(() =>
            [session, undefined].includes(this.state.session) ? this.resend(request, next) : failed('The session has ended'),
          ),
        );
      }),
    );
  }

  private resend(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const renewed = this.withCurrentToken(request);
    return sendWithToken(renewed, next).pipe(
      catchError((failure: HttpErrorResponse) =>
        this.handleToken(failure, renewed).pipe(
          // The error body was handled here. The caller only learns that the request failed.
          switchMap(() => failed('Failed twice', failure.status)),
        ),
      ),
    );
  }

  /**
   * Emits the current token. Renews it first if the request was rejected because this token has expired. Emits nothing
   * if the session has ended.
   */
  private handleToken(failure: HttpErrorResponse, request: HttpRequest<unknown>): Observable<string | null> {
    const { token } = this.state;
    if (!token || !asksForRenewal(failure) || tokenOf(request) !== token) return of(token);
    this.renewal ??= this.injector
      .get(CommonService)
      .refreshToken()
      .pipe(
        catchError((refusal: HttpErrorResponse) => (endsSession(refusal) ? of({}) : throwError(() => refusal))),
        switchMap((reply) => this.saveToken(reply)),
        finalize(() => (this.renewal = undefined)),
        shareReplay(1),
      );
    return this.renewal;
  }

  private saveToken(reply: ObjectReply<{ access_token: string }>): Observable<string> {
    if (isSuccess(reply) && reply.object) {
      this.state.set('token', reply.object.access_token);
      return of(reply.object.access_token);
    }
    void this.injector.get(NavController).navigateRoot('/login', { replaceUrl: true });
    return EMPTY;
  }

  private withCurrentToken(request: HttpRequest<unknown>): HttpRequest<unknown> {
    const token = this.state.token;
    if (!token) return request;
    if (request.body instanceof FormData && request.body.has('access_token')) request.body.set('access_token', token);
    return request.params.has('access_token') ? request.clone({ params: request.params.set('access_token', token) }) : request;
  }
}

/** The timeout starts again with each progress event, so that slow uploads can finish. */
function send(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
  return next
    .handle(request.clone({ reportProgress: true }))
    .pipe(timeout({ each: request.context.get(timeLimit), with: () => failed(noAnswer) }));
}

/** Some services respond with status 200 although the token has expired. This turns such a response into an error. */
function sendWithToken(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
  return send(request, next).pipe(
    tap((event) => {
      if (event instanceof HttpResponse && tokenOf(request) && isTokenRejected(event.body))
        throw new HttpErrorResponse({ error: event.body, status: event.status });
    }),
  );
}

function failed(statusText: string, status?: number): Observable<never> {
  return throwError(() => new HttpErrorResponse({ status, statusText }));
}

function tokenOf({ body, params }: HttpRequest<unknown>): unknown {
  return body instanceof FormData ? body.get('access_token') : params.get('access_token');
}

const isForToken = ({ status, error }: HttpErrorResponse): boolean => status === 401 || isTokenRejected(error);

const asksForRenewal = (failure: HttpErrorResponse): boolean => isForToken(failure) || (failure.status !== 0 && !failure.error);

const endsSession = (failure: HttpErrorResponse): boolean => isForToken(failure) || failure.status === 403;
