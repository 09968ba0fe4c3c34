import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable, of } from 'rxjs';
import { SignedInState } from '@app/services/session/signed-in-state';
import { Reasons, connectionError } from './reasons';
import { isTokenRejected } from './reply-envelope';

export type HandleError = <T>(operation: string, result: T) => (failure: HttpErrorResponse) => Observable<T>;

/** Handles failed requests: shows a message to the user, and returns a default result to the caller. */
@Injectable({ providedIn: 'root' })
export class HttpErrorHandler {
  private readonly reasons = inject(Reasons);
  private readonly navigation = inject(NavController);
  private readonly state = inject(SignedInState);

  createHandleError(service = ''): HandleError {
    return (operation, result) => (failure) => {
      // The URL is not logged, because it contains the access token.
      console.warn(`${service}${operation} failed with status ${failure.status}`);
      if (!this.askToSignIn(failure)) this.reasons.show(connectionError);
      return of(result);
    };
  }

  /** Opens the login screen if a request failed because there is no valid session. Returns whether it did. */
  askToSignIn({ error, status }: HttpErrorResponse): boolean {
    const isNeeded = isTokenRejected(error) || (status === 401 && !this.state.token);
    if (isNeeded) void this.navigation.navigateRoot('/login');
    return isNeeded;
  }
}
