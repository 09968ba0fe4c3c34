import { DOCUMENT, DestroyRef, ElementRef, NgZone, inject } from '@angular/core';
import { EmptyError, ObservableInput, Subject, firstValueFrom, from, fromEvent, takeUntil } from 'rxjs';

/**
 * The user's stay on a screen or in an overlay. What a screen meant to show or open ends with it: a late reply must not move
 * a user who has gone on. So whatever a screen waits for before it shows an alert, opens a screen or changes the project goes
 * through `during`, which goes on only while he is there. A save is waited for as ever, and what follows it looks at `over`:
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
 *
 * Made among the fields of a component, it watches the screen around that component.
 */
export class Stay {
  over = false;
  private readonly ended = new Subject<void>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const document = inject(DOCUMENT);
    const destroyed = new Subject<void>();
    // The UI kit tells these to the screen alone, so they are heard on their way down to it.
    const listen = (name: string, act: (target: Node) => void) =>
      fromEvent(document, name, { capture: true, passive: true })
        .pipe(takeUntil(destroyed))
        .subscribe(({ target }) => act(target as Node));
    inject(NgZone).runOutsideAngular(() => {
      listen('ionViewWillLeave', (screen) => screen.contains(this.host) && this.end());
      listen('ionViewWillEnter', (screen) => screen.contains(this.host) && this.begin());
      // A swipe back that is broken off tells only its beginning. Who touches a screen is still there.
      listen('pointerdown', (touched) => this.host.closest('.ion-page')?.contains(touched) && this.begin());
    });
    inject(DestroyRef).onDestroy(() => {
      destroyed.next();
      this.end();
    });
  }

  /**
   * The answer, if the user is still there when it comes. His leaving ends the request, and with an `EmptyError`, which nobody
   * need handle, whatever waited for it.
   */
  during<T>(request: ObservableInput<T>): Promise<T> {
    if (this.over) return Promise.reject(new EmptyError());
    return firstValueFrom(from(request).pipe(takeUntil(this.ended)));
  }

  /** A screen that closes itself, or that another one covers in a moment, ends it before it is told so. */
  end(): void {
    this.over = true;
    this.ended.next();
  }

  private begin(): void {
    this.over = false;
  }
}
