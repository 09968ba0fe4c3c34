import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable, of } from 'rxjs';
import { SignedInState } from '@app/services/session/signed-in-state';
import { Reasons, connectionError } from './reasons';
import { refusesToken } from './reply-envelope';

export type HandleError = <T>(operation: string, result: T) => (failure: HttpErrorResponse) => Observable<T>;

/** Gives each service what ends its failed operations: a word to the user, and a default result for the caller. */
@Injectable({ providedIn: 'root' })
export class HttpErrorHandler {
  private readonly reasons = inject(Reasons);
  private readonly navigation = inject(NavController);
  private readonly state = inject(SignedInState);

  createHandleError(service = ''): HandleError {
    return (operation, result) => (failure) => {
      // No addresses in the log: they carry the access token.
      console.warn(`${service}${operation} failed with status ${failure.status}`);
      if (!this.askToSignIn(failure)) this.reasons.tell(connectionError);
      return of(result);
    };
  }

  /** Opens the sign-in screen where a request failed for want of a session, and tells whether it did. */
  askToSignIn({ error, status }: HttpErrorResponse): boolean {
    const isNeeded = refusesToken(error) || (status === 401 && !this.state.token);
    if (isNeeded) void this.navigation.navigateRoot('/login');
    return isNeeded;
  }
}
