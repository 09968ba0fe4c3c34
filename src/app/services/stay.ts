import { DOCUMENT, DestroyRef, ElementRef, NgZone, inject } from '@angular/core';
import { EmptyError, ObservableInput, Subject, firstValueFrom, from, fromEvent, takeUntil } from 'rxjs';

/**
 * Knows whether the user is still on the screen, so that a late response does not open an alert or another screen after the user has
 * left. Create it in a field of the component. Load data with `during`, which cancels the request when the user leaves. Requests that
 * save data must not be cancelled, so check `over` after them:
 *
 *     private readonly stay = new Stay();
 *
 *     async open(id: number) {
 *       const order = await this.stay.during(this.taskService.find(id));
 *       await this.navigation.navigateForward(['/check-point', order.id]);
 *     }
 *
 *     async save() {
 *       const { msg } = await firstValueFrom(this.taskService.save(this.form));
 *       if (!this.stay.over) await this.basePageService.alert({ message: msg });
 *     }
 */
export class Stay {
  over = false;
  private readonly ended = new Subject<void>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const document = inject(DOCUMENT);
    const destroyed = new Subject<void>();
    // Ionic dispatches these events without bubbling, so they are captured at the document.
    const listen = (name: string, act: (target: Node) => void) =>
      fromEvent(document, name, { capture: true, passive: true })
        .pipe(takeUntil(destroyed))
        .subscribe(({ target }) => act(target as Node));
    inject(NgZone).runOutsideAngular(() => {
      listen('ionViewWillLeave', (screen) => screen.contains(this.host) && this.end());
      listen('ionViewWillEnter', (screen) => screen.contains(this.host) && this.begin());
      // A cancelled swipe back only sends `ionViewWillLeave`. A touch shows that the user is still on the screen.
      listen('pointerdown', (touched) => this.host.closest('.ion-page')?.contains(touched) && this.begin());
    });
    inject(DestroyRef).onDestroy(() => {
      destroyed.next();
      this.end();
    });
  }

  /**
   * Resolves to the response if the user is still on the screen. Otherwise it cancels the request and rejects with an
   * `EmptyError`, which needs no handling.
   */
  during<T>(request: ObservableInput<T>): Promise<T> {
    if (this.over) return Promise.reject(new EmptyError());
    return firstValueFrom(from(request).pipe(takeUntil(this.ended)));
  }

  /** Ends the stay before Ionic reports it, for example when the screen is about to close itself. */
  end(): void {
    this.over = true;
    this.ended.next();
  }

  private begin(): void {
    this.over = false;
  }
}
