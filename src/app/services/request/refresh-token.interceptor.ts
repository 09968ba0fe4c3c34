import { HttpErrorResponse, HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable, catchError, delay, map, of, switchMap, tap, throwError } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { sentOnce } from './http-options';
import { ObjectReply, isSuccess } from './reply-envelope';

const resendDelay = 1000;

/** Renews an expired access token, and sends a failed request once more. */
@Injectable()
export class RefreshTokenInterceptor implements HttpInterceptor {
  /** Failures judged within this many milliseconds of a renewal's start share it. */
  private readonly timeDebounce = 10;
  private refreshTokenTime = -Infinity;
  private readonly state = inject(SignedInState);
  private readonly injector = inject(Injector);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (/\/accessRefresh|\/login/.test(request.url)) return next.handle(request);
    const user = this.state.user.id;
    return next.handle(request).pipe(
      catchError((failure: HttpErrorResponse) => {
        if (request.context.get(sentOnce) && !tokenExpired(failure)) return throwError(() => failure);
        return this.handleToken(failure).pipe(
          delay(resendDelay),
          // Whoever signed in meanwhile does not send it in his name.
          switchMap(() => (this.state.user.id === user ? this.resend(request, next) : failed('Another user signed in'))),
        );
      }),
    );
  }

  private resend(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return next.handle(this.withCurrentToken(request)).pipe(
      catchError((failure: HttpErrorResponse) =>
        this.handleToken(failure).pipe(
          // What the second failure said has been dealt with here: the caller learns only that the call failed.
          switchMap(() => failed('Failed twice')),
        ),
      ),
    );
  }

  private handleToken(failure: HttpErrorResponse): Observable<string | null> {
    const now = Date.now();
    if (!this.state.token || !asksForRenewal(failure) || now - this.refreshTokenTime <= this.timeDebounce) {
      return this.getAccessTokenFromLocal();
    }
    this.refreshTokenTime = now;
    const session = this.state.get('refresh_token');
    return this.injector
      .get(CommonService)
      .refreshToken()
      .pipe(
        // A renewal answered after the user signed out must not sign him in again, nor reach into his next session.
        tap((reply) => this.state.token && this.state.get('refresh_token') === session && this.saveToken(reply)),
        map(() => this.state.token),
      );
  }

  private getAccessTokenFromLocal(): Observable<string | null> {
    return of(this.state.token);
  }

  private saveToken(reply: ObjectReply<{ access_token: string }>): void {
    if (isSuccess(reply) && reply.object) this.state.set('token', reply.object.access_token);
    else void this.injector.get(NavController).navigateRoot('/login', { replaceUrl: true });
  }

  private withCurrentToken(request: HttpRequest<unknown>): HttpRequest<unknown> {
    const token = this.state.token;
    if (!token) return request;
    if (request.body instanceof FormData && request.body.has('access_token')) request.body.set('access_token', token);
    return request.params.has('access_token') ? request.clone({ params: request.params.set('access_token', token) }) : request;
  }
}

function failed(statusText: string): Observable<never> {
  return throwError(() => new HttpErrorResponse({ statusText }));
}

function asksForRenewal(failure: HttpErrorResponse): boolean {
  return failure.status !== 0 && (!failure.error || tokenExpired(failure));
}

function tokenExpired({ error }: HttpErrorResponse): boolean {
  const body = error as { status?: number | string } | null | undefined;
  return ['603', '606'].includes(String(body?.status));
}
