import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, filter, merge } from 'rxjs';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';

/**
 * Emits when the data that a screen shows may be outdated, because the app was in the background or offline. Hidden screens must
 * load theirs when the user returns to them.
 */
export function appReturn(): Observable<void> {
  const screen = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  return merge(inject(PhoneService).resumed, inject(NetworkService).restored).pipe(
    filter(() => !screen?.closest('.ion-page-hidden')),
    takeUntilDestroyed(),
  );
}
