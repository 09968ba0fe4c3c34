import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, merge } from 'rxjs';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';

/** Emits when what a component shows may be outdated, because the app was in the background or offline. */
export const appReturn = (): Observable<void> =>
  merge(inject(PhoneService).resumed, inject(NetworkService).restored).pipe(takeUntilDestroyed());
